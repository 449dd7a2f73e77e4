namespace Marchwyn.Rooms.Protocol;

using System.Globalization;

/// <summary>
/// The name of a friends' room: one hexadecimal digit for the region, then the hexadecimal hash of its owner's account
/// id.
/// </summary>
public static class FriendsCode
{
    private const int MaxLength = 9;

    public static bool IsCode(string name) => name.Length is > 1 and <= MaxLength && name.All(char.IsAsciiHexDigit);

    public static string HashOf(string accountId)
    {
        int hash = 0;
        foreach (char character in accountId)
            hash = unchecked((31 * hash) + character);
        return hash.ToString("X", CultureInfo.InvariantCulture);
    }
}
