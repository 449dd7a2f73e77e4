namespace Marchwyn.Core;

using System.Globalization;
using System.Text;

public static partial class Helpers
{
    private const uint Middle = 1u << 31;

    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    public static string Base64Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    /// <summary>"FF8000"; the opacity is left out.</summary>
    public static string ColorToHex(Color color) => color.ToString()[1..7].ToUpperInvariant();

    /// <summary>"#FF8000" or "FF8000"; what is too short gives black that can't be seen.</summary>
    public static Color HexToColor(string? text)
    {
        string digits = (text ?? "").Replace("#", "", StringComparison.Ordinal);
        return digits.Length < 6 ? default : new Color(Part(0), Part(2), Part(4));

        float Part(int from) =>
            byte.Parse(digits.AsSpan(from, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) / 255f;
    }

    /// <summary>Chat names don't begin with a digit: "123" is "a23" there.</summary>
    public static string? CorrectIdForIrc(string? text) =>
        text is [>= '0' and <= '9' and var first, ..] ? "jabcdefghi"[first - '0'] + text[1..] : text;

    public static string? ReturnCorrectIdForIrc(string? text) =>
        text is [>= 'a' and <= 'j' and var first, ..] ? "1234567890"[first - 'a'] + text[1..] : text;

    /// <summary>The sum, or the largest number where it doesn't fit.</summary>
    public static uint ClampToUint(uint clampValue, uint diff) =>
        diff > uint.MaxValue - clampValue ? uint.MaxValue : clampValue + diff;

    /// <summary>Carries a counter in a signed field and keeps the order.</summary>
    public static int ConvertUintToInt(uint value) => unchecked((int)(value - Middle));

    public static uint ConvertIntToUint(int value) => unchecked((uint)value + Middle);

    /// <summary>The pieces between the separators without empty ones; a text without a separator as it is.</summary>
    public static IEnumerable<string> GetSplit(string s, char c) =>
        s.Contains(c) ? s.Split(c, StringSplitOptions.RemoveEmptyEntries) : [s];

    /// <summary>A new object with the same values.</summary>
    public static T DeepCopy<T>(T source)
        where T : class, new() => JsonFields.Copy(source);
}
