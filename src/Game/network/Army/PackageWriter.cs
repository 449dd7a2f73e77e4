/*
 * Builds a binary payload by appending values to one growing byte array. The Write overloads get
 * their space from Reserve, which moves the write position forward, so a reader must take the
 * values in the order they were written.
 */
namespace Marchwyn.Network;

using System.Buffers.Binary;

/// <summary>Writes fixed-layout records, little-endian. The payload is the whole buffer, padded with zeros.</summary>
internal sealed class PackageWriter(int capacity)
{
    private const int MinGrownCapacity = 256;

    private byte[] bytes = new byte[capacity];
    private int length;

    /// <summary>
    /// Reserve hands out a span of one byte, and the assignment goes through it into the buffer.
    /// </summary>
    public void Write(byte value) => Reserve(1)[0] = value;

    public void Write(bool value) => Write(value ? (byte)1 : (byte)0);

    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Reserve(2), value);

    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Reserve(4), value);

    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Reserve(4), value);

    public void Write(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Reserve(8), value);

    public void Write(Vector2 value)
    {
        Write(value.X);
        Write(value.Y);
    }

    /// <summary>
    /// Hands out the buffer itself, unused tail included, not a copy cut to the written length.
    /// </summary>
    public byte[] ToPayload() => bytes;

    /// <summary>
    /// Fill the returned span before the next call: growing swaps the array, and an older span
    /// would still point into the old one.
    /// </summary>
    private Span<byte> Reserve(int count)
    {
        int needed = length + count;
        // With 47 bytes of capacity, 46 used and 4 more wanted, needed is 50 and the new size is
        // 256; the next growth gives 512.
        if (needed > bytes.Length)
            Array.Resize(ref bytes, Math.Max(Math.Max(needed, MinGrownCapacity), 2 * bytes.Length));
        var span = bytes.AsSpan(length, count);
        length = needed;
        return span;
    }
}
