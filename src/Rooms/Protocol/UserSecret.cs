namespace Marchwyn.Rooms.Protocol;

using System.Security.Cryptography;

/// <summary>
/// A player's identity in the rooms. The client keeps a random secret, derives a signing key from it (ECDSA, P-256) and
/// sends only the public key and signatures. The user id is a hash of the public key, so no server has to store
/// anything.
/// </summary>
public static class UserSecret
{
    public const int Size = 16;
    public const int PublicKeySize = CurvePoint.Size;
    public const int SignatureSize = 2 * CurvePoint.CoordinateSize;

    public static byte[] Create() => RandomNumberGenerator.GetBytes(Size);

    /// <summary>The user id of the player with this secret.</summary>
    public static string PublicId(ReadOnlySpan<byte> secret) => IdOfKey(PublicKey(secret));

    public static string IdOfKey(ReadOnlySpan<byte> publicKey) =>
        Convert.ToHexStringLower(SHA256.HashData(publicKey).AsSpan(0, 16));

    public static byte[] PublicKey(ReadOnlySpan<byte> secret)
    {
        using var key = DeriveKey(secret);
        return CurvePoint.ToBytes(key.ExportParameters(includePrivateParameters: false).Q);
    }

    public static byte[] Sign(ReadOnlySpan<byte> secret, ReadOnlySpan<byte> data)
    {
        using var key = DeriveKey(secret);
        return key.SignData(data, HashAlgorithmName.SHA256);
    }

    public static bool Verify(byte[] publicKey, ReadOnlySpan<byte> data, ReadOnlySpan<byte> signature)
    {
        try
        {
            using var key = ECDsa.Create(CurvePoint.Read(publicKey));
            return key.VerifyData(data, signature, HashAlgorithmName.SHA256);
        }
        catch (Exception exception) when (CurvePoint.IsInvalid(exception))
        {
            return false;
        }
    }

    // changing this derivation changes every player's user id
    private static ECDsa DeriveKey(ReadOnlySpan<byte> secret)
    {
        var scalar = new byte[CurvePoint.CoordinateSize];
        HKDF.DeriveKey(HashAlgorithmName.SHA256, secret, scalar, salt: [], "Marchwyn rooms identity"u8);
        // the scalar must be less than the order of the curve
        scalar[0] &= 0x7F;
        return ECDsa.Create(new ECParameters { Curve = CurvePoint.Curve, D = scalar });
    }
}
