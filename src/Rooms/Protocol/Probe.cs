namespace Marchwyn.Rooms.Protocol;

using System.Buffers.Binary;

/// <summary>
/// A packet outside of any connection that measures how near a server is: the client sends it, the server sends the same bytes back.
/// </summary>
public static class Probe
{
    public const int Size = 8;
    private const uint Mark = 0x4d52_5031;

    public static byte[] Create(int number)
    {
        var packet = new byte[Size];
        BinaryPrimitives.WriteUInt32LittleEndian(packet, Mark);
        BinaryPrimitives.WriteInt32LittleEndian(packet.AsSpan(4), number);
        return packet;
    }

    public static bool TryRead(ReadOnlySpan<byte> packet, out int number)
    {
        bool isProbe = packet.Length == Size && BinaryPrimitives.ReadUInt32LittleEndian(packet) == Mark;
        number = isProbe ? BinaryPrimitives.ReadInt32LittleEndian(packet[4..]) : 0;
        return isProbe;
    }
}
