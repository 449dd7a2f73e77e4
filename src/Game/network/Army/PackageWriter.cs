namespace Marchwyn.Network;

using System.Buffers.Binary;

/// <summary>Writes records of fixed layout, low bytes first. The payload keeps the room that was left, filled with zeros.</summary>
internal sealed class PackageWriter(int capacity)
{
    private const int SmallestGrowth = 256;

    private byte[] bytes = new byte[capacity];
    private int length;

    public void Write(byte value) => Take(1)[0] = value;

    public void Write(bool value) => Write(value ? (byte)1 : (byte)0);

    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Take(2), value);

    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);

    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);

    public void Write(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Take(8), value);

    public void Write(Vector2 value)
    {
        Write(value.X);
        Write(value.Y);
    }

    public byte[] ToPayload() => bytes;

    private Span<byte> Take(int count)
    {
        int needed = length + count;
        if (needed > bytes.Length)
            Array.Resize(ref bytes, Math.Max(Math.Max(needed, SmallestGrowth), 2 * bytes.Length));
        var room = bytes.AsSpan(length, count);
        length = needed;
        return room;
    }
}
