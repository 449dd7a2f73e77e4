namespace Marchwyn.Server;

using System.Text.Json;

/// <summary>The tuning values that every game downloads at its start.</summary>
public sealed class TuningFile
{
    public const string Address = "/marchwyn/cp/balancing.json";

    private const string Place = "content/tuning/balancing.json";

    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false };

    public byte[] Json { get; }

    private TuningFile(byte[] json) => Json = json;

    /// <summary>Reads and checks the file, so that a slip in it is found here and not by every player.</summary>
    public static TuningFile Load(string path)
    {
        if (path.Length == 0)
            path = Find();
        if (!File.Exists(path))
            throw new ServerFault($"{path}: the tuning file is missing");

        byte[] json = File.ReadAllBytes(path);
        try
        {
            using var document = JsonDocument.Parse(json, Strict);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
                throw new ServerFault($"{path}:1: expected an object such as {{ \"MaxZoom\": 37 }}");
        }
        catch (JsonException slip)
        {
            // a property that is there twice has no line
            string place = slip.LineNumber is { } line ? $"{path}:{line + 1}" : path;
            throw new ServerFault($"{place}: {slip.Message.Split(" LineNumber:")[0]}");
        }

        return new TuningFile(json);
    }

    /// <summary>The content folder lies beside the program, or further up while it runs from its build folder.</summary>
    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, Place);
            if (File.Exists(path))
                return path;
        }

        return Path.Combine(AppContext.BaseDirectory, Place);
    }
}
