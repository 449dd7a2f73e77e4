namespace Marchwyn.Server;

using System.Text.Json;

/// <summary>The tuning values that every game downloads at its start.</summary>
public sealed class TuningFile
{
    public const string UrlPath = "/marchwyn/cp/balancing.json";

    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false };

    public byte[] Json { get; }

    private TuningFile(byte[] json) => Json = json;

    /// <summary>
    /// Reads and validates the file, so that a mistake in it stops the server instead of reaching every player.
    /// </summary>
    public static TuningFile Load(string path)
    {
        if (path.Length == 0)
            path = ContentFiles.Find("tuning/balancing.json");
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
        if (TuningSchema.FindMistakes(json) is { Count: > 0 } mistakes)
            throw new ServerStartupException(string.Join('\n', mistakes.Select(mistake => $"{path}:{mistake}")));

        return new TuningFile(json);
    }

    /// <summary>Whether the file names a kind, by its name or number, and not "None".</summary>
    public bool HasKind(string name)
    {
        using var document = JsonDocument.Parse(Json);
        return document.RootElement.TryGetProperty(name, out var value)
            && value.ToString().ToUpperInvariant() is not ("NONE" or "-1");
    }

    /// <summary>A whole number at the file's top level; the default where the file leaves it to the game.</summary>
    public long GetNumber(string name, long defaultValue)
    {
        using var document = JsonDocument.Parse(Json);
        return document.RootElement.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.Number
            ? (long)value.GetDouble()
            : defaultValue;
    }
}
