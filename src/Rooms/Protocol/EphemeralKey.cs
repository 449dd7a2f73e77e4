namespace Marchwyn.Rooms.Protocol;

using System.Security.Cryptography;

/// <summary>
/// One side's part in agreeing on the keys of a connection (ECDH, P-256). Who only listens learns neither of them.
/// </summary>
public sealed class EphemeralKey : IDisposable
{
    public const int Size = CurvePoint.Size;

    private readonly ECDiffieHellman key = ECDiffieHellman.Create(CurvePoint.Curve);

    public EphemeralKey() => PublicKey = CurvePoint.ToBytes(key.ExportParameters(includePrivateParameters: false).Q);

    public byte[] PublicKey { get; }

    /// <summary>
    /// The signer that the owners of both keys arrive at; null when the other key is none.
    /// </summary>
    /// <param name="challenge">The challenge of the handshake, which makes the result unique.</param>
    public PacketSigner? Agree(ReadOnlySpan<byte> otherKey, ReadOnlySpan<byte> challenge, bool isServer)
    {
        try
        {
            using var other = ECDiffieHellman.Create(CurvePoint.Read(otherKey));
            using var otherPublicKey = other.PublicKey;
            // the server's key serves all its network threads
            lock (key)
                return new PacketSigner(
                    key.DeriveKeyFromHash(otherPublicKey, HashAlgorithmName.SHA256),
                    challenge,
                    isServer
                );
        }
        catch (Exception exception) when (CurvePoint.IsInvalid(exception))
        {
            return null;
        }
    }

    public void Dispose() => key.Dispose();
}
