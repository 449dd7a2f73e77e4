namespace Marchwyn.Rooms.Protocol;

using System.Buffers.Binary;
using System.Security.Cryptography;

/// <summary>
/// Encrypts and authenticates the packets of one connection (AES-GCM), and opens each of them only once. A packet grows
/// by its number and its tag.
/// </summary>
public sealed class PacketCipher
{
    public const int Overhead = NumberSize + TagSize;

    private const int NumberSize = sizeof(uint);

    // the only size that every platform has
    private const int TagSize = 16;
    private const int KeySize = 16;
    private const int NonceSize = 12;

    // packets that arrive later than this many newer ones are lost
    private const int WindowSize = 64;

    // so many packets may get lost in a row
    private const int MaxStep = 1 << 16;

    private readonly AesGcm sealing;
    private readonly AesGcm opening;
    private long sent;
    private long newest;

    // bit n: the packet with the number newest - n has arrived
    private ulong arrived;

    internal PacketCipher(ReadOnlySpan<byte> secret, ReadOnlySpan<byte> challenge, bool isServer)
    {
        const int Half = KeySize + NumberSize;
        Span<byte> keys = stackalloc byte[2 * Half];
        HKDF.DeriveKey(HashAlgorithmName.SHA256, secret, keys, challenge, "Marchwyn rooms packets"u8);
        var own = keys.Slice(isServer ? Half : 0, Half);
        var other = keys.Slice(isServer ? 0 : Half, Half);
        sealing = new AesGcm(own[..KeySize], TagSize);
        opening = new AesGcm(other[..KeySize], TagSize);
        // The numbers start at a secret one: what a stranger forges is then told by its number, which costs nothing,
        // while a wrong tag costs an exception.
        sent = BinaryPrimitives.ReadUInt32LittleEndian(own[KeySize..]);
        newest = BinaryPrimitives.ReadUInt32LittleEndian(other[KeySize..]);
    }

    /// <summary>
    /// Encrypts a packet in place; there must be room for its <see cref="Overhead"/>. What belongs to no connection yet
    /// stays as it is.
    /// </summary>
    public void Seal(byte[] data, int offset, ref int length)
    {
        if (Transport.KindOf(data[offset]) is PacketKind.ConnectRequest or PacketKind.Unconnected)
            return;
        var packet = data.AsSpan(offset, length + Overhead);
        var body = Body(packet[..length], out var header);
        Span<byte> nonce = stackalloc byte[NonceSize];
        // several threads send, and no number may be used twice
        lock (sealing)
        {
            sent++;
            BinaryPrimitives.WriteUInt32LittleEndian(packet[length..], (uint)sent);
            WriteNonce(nonce, sent, packet[0]);
            sealing.Encrypt(nonce, body, body, packet[(length + NumberSize)..], header);
        }
        length += Overhead;
    }

    /// <summary>
    /// Decrypts a packet in place. False for one that the other end has not sealed, or that has already arrived.
    /// </summary>
    public bool TryOpen(byte[] data, ref int length)
    {
        int size = length - Overhead;
        if (size < 1)
            return false;
        var packet = data.AsSpan(0, length);
        int step = unchecked((int)(BinaryPrimitives.ReadUInt32LittleEndian(packet[size..]) - (uint)newest));
        if (step is <= -WindowSize or > MaxStep || (step <= 0 && (arrived & (1UL << -step)) != 0))
            return false;

        var body = Body(packet[..size], out var header);
        Span<byte> nonce = stackalloc byte[NonceSize];
        WriteNonce(nonce, newest + step, packet[0]);
        try
        {
            opening.Decrypt(nonce, body, packet[(size + NumberSize)..], body, header);
        }
        catch (AuthenticationTagMismatchException)
        {
            return false;
        }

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

    /// <summary>The first byte stays readable. As a part of the nonce it is authenticated at no further cost.</summary>
    private static void WriteNonce(Span<byte> nonce, long number, byte firstByte)
    {
        BinaryPrimitives.WriteInt64LittleEndian(nonce, number);
        nonce[sizeof(long)] = firstByte;
    }

    /// <summary>
    /// What is encrypted: all but the first byte. The packet by which the server finds the connection of a client at a
    /// new address is only authenticated, as a header.
    /// </summary>
    private static Span<byte> Body(Span<byte> packet, out ReadOnlySpan<byte> header)
    {
        bool isReadable = Transport.KindOf(packet[0]) == PacketKind.PeerNotFound;
        header = isReadable ? packet : default;
        return isReadable ? default : packet[1..];
    }
}
