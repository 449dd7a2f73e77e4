namespace Marchwyn.Network;

using System.Globalization;

/// <summary>
/// The code by which friends meet, and the name of their room: the host's region as one digit, then a hash of his id, both
/// hexadecimal.
/// </summary>
internal static class RoomCode
{
    private const int LongestCode = 9;
    private const int LongestWord = 32;

    public static string Of(int region, string hash) => $"{region:X}{hash}";

    public static string HashOf(string userId) => TextHash.Of(userId).ToString("X", CultureInfo.InvariantCulture);

    /// <summary>As the host's game writes it, however a friend has typed or copied it.</summary>
    public static string Clean(string typed)
    {
        string code = typed.Trim().ToUpperInvariant();
        return code[..Math.Min(code.Length, LongestWord)];
    }

    /// <summary>The region that a code names. A word that is no code means the same region for all who type it.</summary>
    public static int RegionOf(string code) =>
        code.Length is > 1 and <= LongestCode && code.All(char.IsAsciiHexDigit) ? Convert.ToInt32(code[..1], 16) : 0;
}
