namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Objects;

/// <summary>The game's texts by term, in the chosen language.</summary>
public static class Texts
{
    private static string folder = "";
    private static OrderedDictionary<string, string> chosen = [];
    private static OrderedDictionary<string, string> first = [];

    /// <summary>Raised after the language has changed; whoever shows a text asks for it again.</summary>
    public static event Action? OnLanguageChanged;

    /// <summary>In a fixed order, so that a place in it can be stored.</summary>
    public static IReadOnlyList<Language> Languages { get; private set; } = [];

    public static Language Language { get; private set; } = new("", "");

    /// <summary>
    /// Forgets everything, then speaks the first language of the content folder, which has "texts/languages.txt" and
    /// beside it a file for each language. Without such a folder all terms are told as they are.
    /// </summary>
    public static void Load(string? contentFolder)
    {
        OnLanguageChanged = null;
        folder = Path.Combine(contentFolder ?? "", "texts");
        string list = Path.Combine(folder, "languages.txt");
        Languages =
            contentFolder != null && File.Exists(list)
                ? [.. TextTable.Read(list).Select(line => new Language(line.Key, line.Value))]
                : [];
        Language = Languages.FirstOrDefault() ?? new("", "");
        chosen = first = Languages.Count > 0 ? Read(Language) : [];
    }

    /// <summary>Speaks the language of this code ("de", also "de-AT"); one that the game lacks changes nothing.</summary>
    public static void Choose(string code)
    {
        var wanted =
            Languages.FirstOrDefault(language => language.Code == code)
            ?? Languages.FirstOrDefault(language => language.Code == code.Split('-')[0]);
        if (wanted == null || wanted == Language)
            return;

        chosen = wanted == Languages[0] ? first : Read(wanted);
        Language = wanted;
        Guard.Raise("texts", OnLanguageChanged);
    }

    /// <summary>The text of a term. One not yet translated comes in the first language, an unknown term as it is.</summary>
    public static string Get(string term) =>
        chosen.TryGetValue(term, out string? text) || first.TryGetValue(term, out text) ? text : term;

    private static OrderedDictionary<string, string> Read(Language language) =>
        TextTable.Read(Path.Combine(folder, language.Code + ".txt"));
}
