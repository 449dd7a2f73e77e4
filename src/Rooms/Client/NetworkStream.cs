/*
 * Packs typed values into one buffer that serves both directions: a count byte, then for each
 * value a kind byte and its payload, if it has one. StartWriting, the Write calls and
 * FinishWriting must run in that order before Written is complete. StartReading loads such bytes,
 * and the Read methods walk through them with position and Remaining. Kinds are checked on
 * reading, so a reader that strays from the writer's order gets an exception once the kinds
 * differ.
 */
namespace Marchwyn.Rooms.Client;

using System.Numerics;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// The values that synchronise an object's copies. The owner writes them, the others read them in the same order.
/// </summary>
public sealed class NetworkStream
{
    private readonly MessageWriter values = new();
    private int position;

    /// <summary>True on the client that controls the object; the others read.</summary>
    public bool IsWriting { get; private set; }

    /// <summary>How many values are still to be read.</summary>
    public int Remaining { get; private set; }

    public int Count { get; private set; }

    internal ReadOnlySpan<byte> Written => values.Written;

    /// <summary>
    /// A bool has no payload, as its kind is the value: true and then a float take 1 + 1 + 4 = 6
    /// bytes after the count.
    /// </summary>
    public void Write(bool value) => Next().Byte((byte)(value ? ValueKind.True : ValueKind.False));

    public void Write(byte value) => Next(ValueKind.Byte).Byte(value);

    public void Write(float value) => Next(ValueKind.Float).Float(value);

    public void Write(Vector2 value) => Next(ValueKind.Vector2).Vector2(value);

    public bool ReadBool() => Expect(ValueKind.False, ValueKind.True) == ValueKind.True;

    public byte ReadByte() => Read(ValueKind.Byte, 1).Byte();

    public float ReadFloat() => Read(ValueKind.Float, 4).Float();

    public Vector2 ReadVector2() => Read(ValueKind.Vector2, 8).Vector2();

    internal void StartWriting()
    {
        IsWriting = true;
        Count = Remaining = 0;
        values.Clear();
        // Holds the place of the count, which FinishWriting fills in once it is known.
        values.Byte(0);
    }

    internal void FinishWriting() => values.PatchByte(0, (byte)Count);

    internal void StartReading(ReadOnlySpan<byte> content)
    {
        IsWriting = false;
        values.Clear();
        values.Raw(content);
        Count = Remaining = content.IsEmpty ? 0 : content[0];
        position = 1;
    }

    private MessageWriter Next(ValueKind kind)
    {
        Next().Byte((byte)kind);
        return values;
    }

    private MessageWriter Next()
    {
        if (!IsWriting)
            throw new InvalidOperationException("this stream is being read: only the object's owner writes");
        if (++Count > Limits.Values)
            throw new InvalidOperationException($"a stream carries at most {Limits.Values} values");
        return values;
    }

    /// <summary>
    /// The size must match the payload that the caller then takes: a float whose kind is at 1 has
    /// its bytes at 2 to 5, and position ends at 6.
    /// </summary>
    private MessageReader Read(ValueKind expected, int size)
    {
        Expect(expected, expected);
        var reader = new MessageReader(values.Written[position..]);
        position += size;
        return reader;
    }

    private ValueKind Expect(ValueKind first, ValueKind second)
    {
        if (IsWriting || Remaining == 0)
            throw new InvalidOperationException("there is nothing left to read in this stream");
        var kind = (ValueKind)values.Written[position];
        if (kind != first && kind != second)
            throw new InvalidOperationException($"the next value of this stream is {kind}, expected {first}");
        // Reached only after a match, so a mismatch leaves the value in place to be read as
        // another kind.
        position++;
        Remaining--;
        return kind;
    }
}
