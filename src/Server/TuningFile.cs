namespace Marchwyn.Server;

using System.Text;
using System.Text.Json;

/// <summary>The tuning values that every game downloads at its start.</summary>
public sealed class TuningFile
{
    public const string UrlPath = "/marchwyn/cp/balancing.json";

    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false };

    /// <summary>Games read the file with the same options.</summary>
    private static readonly JsonDocumentOptions Lenient = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    public byte[] Json { get; }

    private TuningFile(byte[] json) => Json = json;

    public static TuningFile Load(ServerSettings settings)
    {
        string path = settings.Tuning.Length > 0 ? settings.Tuning : ContentFiles.Find("tuning/balancing.json");
        try
        {
            // without a byte order mark, which is not valid JSON
            byte[] json = Encoding.UTF8.GetBytes(File.ReadAllText(path));
            // a game has checked the file of its own server, and may have values that the schema doesn't list yet
            if (!settings.Embedded)
                Validate(path, json);
            return new TuningFile(json);
        }
        catch (Exception exception) when (ServerStartupException.IsFilesFault(exception))
        {
            throw ServerStartupException.ForFile(path, exception);
        }
    }

    /// <summary>Throws if the file has a mistake, so that it stops the server instead of reaching every player.</summary>
    private static void Validate(string path, byte[] json)
    {
        using var document = JsonDocument.Parse(json, Strict);
        if (document.RootElement.ValueKind != JsonValueKind.Object)
            throw new ServerStartupException($"{path}:1: expected an object such as {{ \"MaxZoom\": 37 }}");
        if (TuningSchema.FindMistakes(json) is { Count: > 0 } mistakes)
            throw new ServerStartupException(string.Join('\n', mistakes.Select(mistake => $"{path}:{mistake}")));
    }

    /// <summary>Whether the file names a kind, by its name or number, and not "None".</summary>
    public bool HasKind(string name)
    {
        using var document = JsonDocument.Parse(Json, Lenient);
        return document.RootElement.TryGetProperty(name, out var value)
            && value.ToString().ToUpperInvariant() is not ("NONE" or "-1");
    }

    /// <summary>A whole number at the file's top level; the default where the file leaves it to the game.</summary>
    public long GetNumber(string name, long defaultValue)
    {
        using var document = JsonDocument.Parse(Json, Lenient);
        return document.RootElement.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.Number
            ? (long)value.GetDouble()
            : defaultValue;
    }
}
