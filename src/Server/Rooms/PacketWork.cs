namespace Marchwyn.Server.Rooms;

using System.Buffers.Binary;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Counts what a client's packet makes the server do. A packet can hold hundreds of others, and LiteNetLib answers each
/// ping with a packet of its own.
/// </summary>
internal static class PacketWork
{
    private const int Header = 1;
    private const int ReliableHeader = 4;

    /// <summary>Marks a part of a message that needs several packets.</summary>
    private const byte PartFlag = 0x80;
    private const int PartHeader = ReliableHeader + 6;

    /// <summary>
    /// One for each message and ping; acknowledgements are free. Null for a packet that an honest client never sends.
    /// </summary>
    public static int? Count(ReadOnlySpan<byte> packet) =>
        Transport.KindOf(packet[0]) switch
        {
            PacketKind.Merged => CountMerged(packet[Header..]),
            PacketKind.Ping => 1,
            PacketKind.Pong or PacketKind.Disconnect or PacketKind.DisconnectConfirmed => 0,
            var kind => CountMessages(kind, packet),
        };

    private static int? CountMerged(ReadOnlySpan<byte> packets)
    {
        int? sum = 0;
        while (TakeNext(ref packets) is { IsEmpty: false } packet)
            sum += CountMessages(Transport.KindOf(packet[0]), packet);
        return sum;
    }

    private static int? CountMessages(PacketKind kind, ReadOnlySpan<byte> packet)
    {
        // the library fails at a message of empty parts, and then uses one packet for several clients
        bool isEmptyPart = (packet[0] & PartFlag) != 0 && packet.Length <= PartHeader;
        if (kind is PacketKind.Message or PacketKind.ReliableMessage)
            return isEmptyPart ? null : 1;
        if (kind is not PacketKind.ReliableMessages || packet.Length < ReliableHeader)
            return kind == PacketKind.Acknowledgement ? 0 : null;
        int count = 0;
        var messages = packet[ReliableHeader..];
        while (!TakeNext(ref messages).IsEmpty)
            count++;
        return count;
    }

    /// <summary>Empty at the end, and where the library stops reading.</summary>
    private static ReadOnlySpan<byte> TakeNext(ref ReadOnlySpan<byte> list)
    {
        if (!BinaryPrimitives.TryReadUInt16LittleEndian(list, out ushort size) || list.Length < sizeof(ushort) + size)
            return default;
        var next = list.Slice(sizeof(ushort), size);
        list = list[(sizeof(ushort) + size)..];
        return next;
    }
}
