namespace Marchwyn.Network;

/// <summary>
/// A friends code, which is also the room's name: one hexadecimal digit for the region, then the hexadecimal hash of
/// the creator's id.
/// </summary>
internal static class RoomCode
{
    private const int MaxInputLength = 32;

    public static string Create(int region, string hash) => $"{region:X}{hash}";

    /// <summary>
    /// Brings a typed or pasted code into its canonical form. A code has no letter O, so that is a zero, unless friends
    /// have agreed on a word.
    /// </summary>
    public static string Normalize(string input)
    {
        string code = input.Trim().ToUpperInvariant();
        string digits = code.Replace('O', '0');
        return FriendsCode.IsCode(digits) ? digits : code[..Math.Min(code.Length, MaxInputLength)];
    }

    /// <summary>The code's region; 0 for any text that is not a valid code.</summary>
    public static int RegionOf(string code) => FriendsCode.IsCode(code) ? Convert.ToInt32(code[..1], 16) : 0;
}
