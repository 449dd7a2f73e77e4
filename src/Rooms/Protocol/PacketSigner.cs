namespace Marchwyn.Rooms.Protocol;

using System.Buffers.Binary;
using System.Security.Cryptography;

/// <summary>
/// Signs the packets of one connection with a key that only its two ends know, and accepts each of them only once. A
/// packet grows by its number and its signature.
/// </summary>
public sealed class PacketSigner
{
    public const int Overhead = NumberSize + sizeof(ulong);

    private const int NumberSize = sizeof(uint);

    // packets that arrive later than this many newer ones are lost
    private const int WindowSize = 64;

    private readonly SipHash own;
    private readonly SipHash other;
    private long sent;
    private long newest;

    // bit n: the packet with the number newest - n has arrived
    private ulong arrived;

    internal PacketSigner(ReadOnlySpan<byte> secret, ReadOnlySpan<byte> challenge, bool isServer)
    {
        Span<byte> keys = stackalloc byte[2 * SipHash.KeySize];
        HKDF.DeriveKey(HashAlgorithmName.SHA256, secret, keys, challenge, "Marchwyn rooms packets"u8);
        var client = new SipHash(keys[..SipHash.KeySize]);
        var server = new SipHash(keys[SipHash.KeySize..]);
        (own, other) = isServer ? (server, client) : (client, server);
    }

    /// <summary>
    /// Appends number and signature; there must be room for the <see cref="Overhead"/>. What belongs to no connection
    /// yet stays as it is. Several threads may send at once.
    /// </summary>
    public void Sign(byte[] data, int offset, ref int length)
    {
        if (Transport.KindOf(data[offset]) is PacketKind.ConnectRequest or PacketKind.Unconnected)
            return;
        long number = Interlocked.Increment(ref sent);
        var end = data.AsSpan(offset + length, Overhead);
        BinaryPrimitives.WriteUInt32LittleEndian(end, (uint)number);
        BinaryPrimitives.WriteUInt64LittleEndian(
            end[NumberSize..],
            own.Compute((ulong)number, data.AsSpan(offset, length))
        );
        length += Overhead;
    }

    /// <summary>
    /// Removes number and signature. False for a packet that the other end has not signed, or that has already arrived.
    /// </summary>
    public bool TryVerify(ReadOnlySpan<byte> data, ref int length)
    {
        int size = length - Overhead;
        if (size < 1)
            return false;
        var end = data[size..length];
        // the nearest number that ends like this
        int step = unchecked((int)(BinaryPrimitives.ReadUInt32LittleEndian(end) - (uint)newest));
        if (step <= -WindowSize || (step <= 0 && (arrived & (1UL << -step)) != 0))
            return false;
        ulong signature = other.Compute((ulong)(newest + step), data[..size]);
        if (BinaryPrimitives.ReadUInt64LittleEndian(end[NumberSize..]) != signature)
            return false;

        if (step > 0)
        {
            arrived = step < WindowSize ? arrived << step : 0;
            newest += step;
            step = 0;
        }
        arrived |= 1UL << -step;
        length = size;
        return true;
    }
}
