/*
 * Builds one message at a time: Start empties the buffer and writes the kind, and later writes
 * append through Reserve, which claims the next bytes and grows the array when it is full. Length
 * alone marks where the message ends. Written is a view of the buffer, not a copy, so it must be
 * used before the writer is cleared or started again. Values that the format can't hold throw.
 */
namespace Marchwyn.Rooms.Protocol;

using System.Buffers.Binary;
using System.Numerics;
using System.Text;

/// <summary>Writes little-endian messages into one reusable, growing buffer.</summary>
public sealed partial class MessageWriter(int capacity = 256)
{
    private byte[] buffer = new byte[capacity];

    public int Length { get; private set; }

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, Length);

    public MessageWriter Start(ClientMessage kind) => Start((byte)kind);

    public MessageWriter Start(ServerMessage kind) => Start((byte)kind);

    /// <summary>
    /// Keeps the array and its old bytes, which later writes overwrite, so reuse needs no new
    /// allocation until a message outgrows it.
    /// </summary>
    public void Clear() => Length = 0;

    public void Byte(byte value) => Reserve(1)[0] = value;

    public void Bool(bool value) => Byte(value ? (byte)1 : (byte)0);

    /// <summary>
    /// A value outside 0 to 65535 throws instead of being cut to its low 16 bits.
    /// </summary>
    public void UShort(int value) => BinaryPrimitives.WriteUInt16LittleEndian(Reserve(2), checked((ushort)value));

    public void Int(int value) => BinaryPrimitives.WriteInt32LittleEndian(Reserve(4), value);

    public void Float(float value) => BinaryPrimitives.WriteSingleLittleEndian(Reserve(4), (float)Finite(value));

    public void Double(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Reserve(8), Finite(value));

    public void Vector2(Vector2 value)
    {
        Float(value.X);
        Float(value.Y);
    }

    public void Vector3(Vector3 value)
    {
        Float(value.X);
        Float(value.Y);
        Float(value.Z);
    }

    public void Quaternion(Quaternion value)
    {
        Float(value.X);
        Float(value.Y);
        Float(value.Z);
        Float(value.W);
    }

    /// <summary>A string of at most <see cref="Limits.Name"/> bytes.</summary>
    public void Name(string value)
    {
        // Counts bytes, not characters: "é" takes two. The size is needed first because it
        // precedes the text.
        int size = Encoding.UTF8.GetByteCount(value);
        if (size > Limits.Name)
            throw new ArgumentException($"\"{value}\" is too long for a name, expected at most {Limits.Name} bytes");
        Byte((byte)size);
        Encoding.UTF8.GetBytes(value, Reserve(size));
    }

    public void Text(string value)
    {
        int size = Encoding.UTF8.GetByteCount(value);
        if (size > Limits.Text)
            throw new ArgumentException($"a text of {size} bytes is too long, expected at most {Limits.Text}");
        UShort(size);
        Encoding.UTF8.GetBytes(value, Reserve(size));
    }

    /// <summary>Bytes without a length prefix.</summary>
    public void Raw(ReadOnlySpan<byte> value) => value.CopyTo(Reserve(value.Length));

    /// <summary>Overwrites an earlier byte, such as a count that is known only afterwards.</summary>
    public void PatchByte(int position, byte value) => buffer.AsSpan(0, Length)[position] = value;

    private MessageWriter Start(byte kind)
    {
        Clear();
        Byte(kind);
        return this;
    }

    private static double Finite(double value) =>
        double.IsFinite(value)
            ? value
            : throw new ArgumentException($"{value} cannot be sent, expected a finite number");

    /// <summary>
    /// Returns the next bytes for the caller to fill completely, as they may hold remains of an
    /// earlier message. With Length 250 and a buffer of 256, reserving 10 doubles it to 512, while
    /// reserving 1000 makes it 1250. Growth moves the message to a new array, so a span taken
    /// before it no longer sees later writes.
    /// </summary>
    private Span<byte> Reserve(int size)
    {
        if (Length + size > buffer.Length)
            Array.Resize(ref buffer, Math.Max(Length + size, buffer.Length * 2));
        var reserved = buffer.AsSpan(Length, size);
        Length += size;
        return reserved;
    }
}
