namespace Marchwyn.Rooms.Protocol;

/// <summary>An unconnected message that measures the round-trip time to a server, and its reply.</summary>
public static class Probe
{
    public const int Size = 1 + sizeof(int);

    public static byte[] Create(int number)
    {
        var writer = new MessageWriter(Size);
        writer.Byte((byte)UnconnectedMessage.Probe);
        writer.Int(number);
        return writer.Written.ToArray();
    }

    public static bool TryReadReply(ReadOnlySpan<byte> packet, out int number)
    {
        var reader = new MessageReader(packet);
        bool isReply = reader.Byte() == (byte)UnconnectedMessage.ProbeReply;
        number = reader.Int();
        return isReply && reader.IsComplete;
    }
}
