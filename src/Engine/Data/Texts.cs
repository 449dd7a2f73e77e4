namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Localised texts by term, in the current language.</summary>
public static class Texts
{
    private static string folder = "";
    private static OrderedDictionary<string, string> currentTexts = [];
    private static OrderedDictionary<string, string> fallbackTexts = [];

    /// <summary>Raised after the language has changed, so that displayed texts can be refreshed.</summary>
    public static event Action? OnLanguageChanged;

    /// <summary>In a fixed order, so that an index can be stored.</summary>
    public static IReadOnlyList<Language> Languages { get; private set; } = [];

    public static Language Language { get; private set; } = new("", "");

    /// <summary>
    /// Resets all state and selects the first language in the content folder's "texts/languages.txt"; each language has
    /// a file beside it. Without that list, every term translates to itself.
    /// </summary>
    public static void Load(string? contentFolder)
    {
        OnLanguageChanged = null;
        folder = Path.Combine(contentFolder ?? "", "texts");
        string listFile = Path.Combine(folder, "languages.txt");
        Languages =
            contentFolder != null && File.Exists(listFile)
                ? [.. TextTable.Read(listFile).Select(line => new Language(line.Key, line.Value))]
                : [];
        Language = Languages.FirstOrDefault() ?? new("", "");
        currentTexts = fallbackTexts = Languages.Count > 0 ? Read(Language) : [];
    }

    /// <summary>Selects a language by code ("de", also "de-AT"); an unsupported code is ignored.</summary>
    public static void SetLanguage(string code)
    {
        var requested =
            Languages.FirstOrDefault(language => language.Code == code)
            ?? Languages.FirstOrDefault(language => language.Code == code.Split('-')[0]);
        if (requested == null || requested == Language)
            return;

        currentTexts = requested == Languages[0] ? fallbackTexts : Read(requested);
        Language = requested;
        SafeCall.Raise("texts", OnLanguageChanged);
    }

    /// <summary>
    /// The text of a term. Falls back to the first language, then to the term itself, which is logged once.
    /// </summary>
    public static string Get(string term)
    {
        if (currentTexts.TryGetValue(term, out string? text) || fallbackTexts.TryGetValue(term, out text))
            return text;
        if (Languages.Count > 0 && term.Length > 0)
            Log.WarnOnce($"there is no text '{term}'");
        return term;
    }

    private static OrderedDictionary<string, string> Read(Language language) =>
        TextTable.Read(Path.Combine(folder, language.Code + ".txt"));
}
