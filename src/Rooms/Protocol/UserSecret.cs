namespace Marchwyn.Rooms.Protocol;

using System.Security.Cryptography;

/// <summary>
/// How a client proves who it is. It keeps a random secret and shows it to the server alone; the id under which the others know
/// the player is a digest of it, so knowing an id doesn't help to claim it, and no server has to remember anybody.
/// </summary>
public static class UserSecret
{
    public const int Size = 16;

    public static byte[] Create() => RandomNumberGenerator.GetBytes(Size);

    public static string PublicId(ReadOnlySpan<byte> secret) =>
        Convert.ToHexStringLower(SHA256.HashData(secret).AsSpan(0, 16));
}
