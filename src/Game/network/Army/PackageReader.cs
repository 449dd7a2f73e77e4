namespace Marchwyn.Network;

using System.Buffers.Binary;
using System.Runtime.CompilerServices;

/// <summary>Reads what others sent: nothing in it is taken on trust.</summary>
internal ref struct PackageReader(ReadOnlySpan<byte> payload)
{
    private ReadOnlySpan<byte> left = payload;

    /// <summary>The payload had everything that was read.</summary>
    public bool IsComplete { get; private set; } = true;

    public readonly int Remaining => left.Length;

    public byte ReadByte() => Take(1)[0];

    public bool ReadBool() => ReadByte() != 0;

    public ushort ReadUShort() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));

    public int ReadInt() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    /// <summary>A number of soldiers, never more than a swarm can have.</summary>
    public ushort ReadBoidCount() => (ushort)Math.Min(ReadUShort(), Balancing.Instance.MaxBoidAmount);

    public Vector2 ReadPoint() => new(ReadFloat(), ReadFloat());

    /// <summary>The value, or the given one where this version knows no such value.</summary>
    public T ReadEnum<T>(T unknown)
        where T : struct, Enum
    {
        int number = ReadByte();
        var value = Unsafe.As<int, T>(ref number);
        return Enum.IsDefined(value) ? value : unknown;
    }

    private float ReadFloat()
    {
        float value = BinaryPrimitives.ReadSingleLittleEndian(Take(4));
        return Math.Abs(value) <= Limits.Coordinate ? value : 0;
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (left.Length < count)
        {
            IsComplete = false;
            left = default;
            return new byte[count];
        }
        var taken = left[..count];
        left = left[count..];
        return taken;
    }
}
