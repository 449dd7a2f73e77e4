namespace Marchwyn.Rooms.Protocol;

using System.Security.Cryptography;

/// <summary>The format of public keys: a point of P-256, both coordinates.</summary>
internal static class CurvePoint
{
    public const int Size = 2 * CoordinateSize;
    public const int CoordinateSize = 32;

    public static ECCurve Curve => ECCurve.NamedCurves.nistP256;

    public static byte[] ToBytes(ECPoint point) => [.. point.X!, .. point.Y!]; // an exported key always has both

    public static ECParameters Read(ReadOnlySpan<byte> bytes) =>
        new()
        {
            Curve = Curve,
            Q = new ECPoint { X = bytes[..CoordinateSize].ToArray(), Y = bytes[CoordinateSize..].ToArray() },
        };

    /// <summary>The point is not on the curve; Windows reports that as an unsupported curve.</summary>
    public static bool IsInvalid(Exception exception) =>
        exception is CryptographicException or PlatformNotSupportedException;
}
