namespace Marchwyn.Services;

using System.Collections.ObjectModel;

/// <summary>
/// What services.json in the profile's folder says. An empty value means off. No server can change these settings.
/// </summary>
public sealed record ServiceSettings
{
    public const string FileName = "services.json";

    /// <summary>Set by the program that has a desktop; all is off without one.</summary>
    public static ServiceSettings Current { get; set; } = new();

    public string AnalyticsUrl { get; init; } = "";
    public string AnalyticsKey { get; init; } = "";

    /// <summary>The tokens of attribution events, by event name.</summary>
    public IReadOnlyDictionary<string, string> AttributionTokens { get; init; } =
        ReadOnlyDictionary<string, string>.Empty;

    public string LoginAuthority { get; init; } = "";
    public string LoginClientId { get; init; } = "";

    /// <summary>Where other players' pictures are found, as ADDRESS/ID/picture.</summary>
    public string LoginPictureUrl { get; init; } = "";

    public string ShareHost { get; init; } = "";

    /// <summary>The game's own web page.</summary>
    public string PageUrl { get; init; } = "";

    public string RatingUrl { get; init; } = "";

    public string SurveyUrl { get; init; } = "";
    public string GermanSurveyUrl { get; init; } = "";

    /// <summary>A file that is missing or can't be read switches nothing on.</summary>
    public static ServiceSettings Load(string profileFolder)
    {
        string path = Path.Combine(profileFolder, FileName);
        if (!File.Exists(path))
            return new();
        try
        {
            if (JSONObject.Parse(File.ReadAllText(path)) is { IsObject: true } values)
                return Read(values);
            Log.Warning($"{FileName} is ignored: it holds no JSON object");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileName} is ignored: {exception.Message}");
        }
        return new();
    }

    private static Dictionary<string, string> ReadTokens(JSONObject tokens) =>
        tokens
            .Names.Where(name => tokens.GetText(name).Length > 0)
            .ToDictionary(static name => name, name => tokens.GetText(name));

    private static ServiceSettings Read(JSONObject values) =>
        new()
        {
            AnalyticsUrl = values.GetText("analyticsUrl"),
            AnalyticsKey = values.GetText("analyticsKey"),
            AttributionTokens = ReadTokens(values["attributionTokens"] ?? []),
            LoginAuthority = values.GetText("loginAuthority"),
            LoginClientId = values.GetText("loginClientId"),
            LoginPictureUrl = values.GetText("loginPictureUrl"),
            ShareHost = values.GetText("shareHost"),
            PageUrl = values.GetText("pageUrl"),
            RatingUrl = values.GetText("ratingUrl"),
            SurveyUrl = values.GetText("surveyUrl"),
            GermanSurveyUrl = values.GetText("germanSurveyUrl"),
        };
}
