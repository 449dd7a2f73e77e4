namespace Marchwyn.Core;

using System.Globalization;
using System.Text;

public static partial class Helpers
{
    private const uint SignOffset = 1u << 31;

    [PublicAPI]
    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    [PublicAPI]
    public static string Base64Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    /// <summary>"FF8000", without alpha.</summary>
    [PublicAPI]
    public static string ColorToHex(Color color) => color.ToString()[1..7].ToUpperInvariant();

    /// <summary>Parses "#FF8000" or "FF8000"; a shorter text gives transparent black.</summary>
    [PublicAPI]
    public static Color HexToColor(string? text)
    {
        string digits = (text ?? "").Replace("#", "", StringComparison.Ordinal);
        return digits.Length < 6 ? default : new Color(ParseChannel(0), ParseChannel(2), ParseChannel(4));

        float ParseChannel(int from) =>
            byte.Parse(digits.AsSpan(from, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) / 255f;
    }

    /// <summary>Replaces a leading digit, which chat names must not have: "123" becomes "a23".</summary>
    [PublicAPI]
    public static string? CorrectIdForIrc(string? text) =>
        text is [>= '0' and <= '9' and var first, ..] ? "jabcdefghi"[first - '0'] + text[1..] : text;

    [PublicAPI]
    public static string? ReturnCorrectIdForIrc(string? text) =>
        text is [>= 'a' and <= 'j' and var first, ..] ? "1234567890"[first - 'a'] + text[1..] : text;

    /// <summary>Saturating addition.</summary>
    public static uint ClampToUint(uint clampValue, uint diff) =>
        diff > uint.MaxValue - clampValue ? uint.MaxValue : clampValue + diff;

    /// <summary>Maps an unsigned value to a signed one, preserving order.</summary>
    public static int ConvertUintToInt(uint value) => unchecked((int)(value - SignOffset));

    public static uint ConvertIntToUint(int value) => unchecked((uint)value + SignOffset);

    /// <summary>Splits without empty entries; a text without the separator is returned whole.</summary>
    [PublicAPI]
    public static IEnumerable<string> GetSplit(string s, char c) =>
        s.Contains(c) ? s.Split(c, StringSplitOptions.RemoveEmptyEntries) : [s];

    /// <summary>A new object with the same values.</summary>
    [PublicAPI]
    public static T DeepCopy<T>(T source)
        where T : class, new() => JsonFields.Copy(source);
}
