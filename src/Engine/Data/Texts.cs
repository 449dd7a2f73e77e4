namespace Marchwyn.Engine;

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

    /// <summary>Reads a folder with "languages.txt" and a file for each of them, and speaks the first one.</summary>
    public static void Load(string from)
    {
        folder = from;
        Languages = [.. TextTable.Read(Path.Combine(from, "languages.txt")).Select(line => new Language(line.Key, line.Value))];
        first = Read(Languages[0]);
        chosen = first;
        Language = Languages[0];
    }

    /// <summary>Speaks the language of this code ("de", also "de-AT"); one that the game lacks changes nothing.</summary>
    public static void Choose(string code)
    {
        var wanted = Languages.FirstOrDefault(language => language.Code == code)
            ?? Languages.FirstOrDefault(language => language.Code == code.Split('-')[0]);
        if (wanted == null || wanted == Language)
            return;

        chosen = wanted == Languages[0] ? first : Read(wanted);
        Language = wanted;
        OnLanguageChanged?.Invoke();
    }

    /// <summary>The text of a term. One not yet translated comes in the first language, an unknown term as it is.</summary>
    public static string Get(string term) =>
        chosen.TryGetValue(term, out string? text) || first.TryGetValue(term, out text) ? text : term;

    private static OrderedDictionary<string, string> Read(Language language) =>
        TextTable.Read(Path.Combine(folder, language.Code + ".txt"));
}
