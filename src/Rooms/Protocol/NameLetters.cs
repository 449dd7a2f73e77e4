namespace Marchwyn.Rooms.Protocol;

using System.Globalization;

/// <summary>Tells letters that can be seen from those that would leave a name blank.</summary>
public static class NameLetters
{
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
