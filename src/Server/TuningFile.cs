namespace Marchwyn.Server;

using System.Text.Json;

/// <summary>The tuning values that every game downloads at its start.</summary>
public sealed class TuningFile
{
    public const string UrlPath = "/marchwyn/cp/balancing.json";

    private const string RelativePath = "content/tuning/balancing.json";

    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false };

    public byte[] Json { get; }

    private TuningFile(byte[] json) => Json = json;

    /// <summary>
    /// Reads and validates the file, so that a mistake in it stops the server instead of reaching every player.
    /// </summary>
    public static TuningFile Load(string path)
    {
        if (path.Length == 0)
            path = Find();
        if (!File.Exists(path))
            throw new ServerStartupException($"{path}: the tuning file is missing");

        byte[] json = File.ReadAllBytes(path);
        try
        {
            using var document = JsonDocument.Parse(json, Strict);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
                throw new ServerStartupException($"{path}:1: expected an object such as {{ \"MaxZoom\": 37 }}");
        }
        catch (JsonException exception)
        {
            // the error for a duplicate property has no line number
            string location = exception.LineNumber is { } line ? $"{path}:{line + 1}" : path;
            throw new ServerStartupException($"{location}: {exception.Message.Split(" LineNumber:")[0]}");
        }

        return new TuningFile(json);
    }

    /// <summary>The content folder is next to the program, or further up when it runs from its build folder.</summary>
    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, RelativePath);
            if (File.Exists(path))
                return path;
        }

        return Path.Combine(AppContext.BaseDirectory, RelativePath);
    }
}
