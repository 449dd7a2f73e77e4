namespace Marchwyn.Rooms.Protocol;

using System.Globalization;

/// <summary>What a player's name may consist of, for the form in which he types it and for the server.</summary>
public static class NameLetters
{
    public const int MaxNameLength = 16;

    /// <summary>A "_" starts the id behind a name, and a backslash an escape.</summary>
    public static bool IsAllowed(char letter) => IsVisible(letter) && letter is not ('_' or '\\');

    /// <summary>The name without its id and without forbidden characters; may be empty.</summary>
    public static string Clean(string name)
    {
        string clean = string.Concat(name.Split('_')[0].Where(IsAllowed).Take(MaxNameLength));
        return clean.Length > 0 && char.IsHighSurrogate(clean[^1]) ? clean[..^1] : clean;
    }

    /// <summary>Whether the letter can be seen; the others would leave a name blank.</summary>
    public static bool IsVisible(char letter) =>
        char.GetUnicodeCategory(letter)
            is not (
                UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.SpaceSeparator
                or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator
                or UnicodeCategory.OtherNotAssigned
            )
        // these count as letters, symbols or marks: fillers, the empty braille pattern, joiners, variation selectors
        && letter
            is not (
                '\u115F'
                or '\u1160'
                or '\u3164'
                or '\uFFA0'
                or '\u2800'
                or '\u034F'
                or '\u17B4'
                or '\u17B5'
                or (>= '\u180B' and <= '\u180F')
                or (>= '\uFE00' and <= '\uFE0F')
            );
}
