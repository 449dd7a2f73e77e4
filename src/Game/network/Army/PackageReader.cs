namespace Marchwyn.Network;

using System.Buffers.Binary;
using System.Runtime.CompilerServices;

/// <summary>Reads a payload from another client, and replaces values that are out of range.</summary>
internal ref struct PackageReader(ReadOnlySpan<byte> payload)
{
    private ReadOnlySpan<byte> unread = payload;

    /// <summary>No read has gone past the end of the payload.</summary>
    public bool IsComplete { get; private set; } = true;

    public readonly int Remaining => unread.Length;

    public byte ReadByte() => Take(1)[0];

    public bool ReadBool() => ReadByte() != 0;

    public ushort ReadUShort() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));

    public int ReadInt() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    /// <summary>A soldier count, capped at a swarm's maximum.</summary>
    public ushort ReadBoidCount() => (ushort)Math.Min(ReadUShort(), Balancing.Instance.MaxBoidAmount);

    public Vector2 ReadPoint() => new(ReadFloat(), ReadFloat());

    /// <summary>An enum value, or the fallback for an undefined one.</summary>
    public T ReadEnum<T>(T fallback)
        where T : struct, Enum
    {
        int number = ReadByte();
        var value = Unsafe.As<int, T>(ref number);
        return Enum.IsDefined(value) ? value : fallback;
    }

    private float ReadFloat()
    {
        float value = BinaryPrimitives.ReadSingleLittleEndian(Take(4));
        return Math.Abs(value) <= Limits.Coordinate ? value : 0;
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (unread.Length < count)
        {
            IsComplete = false;
            unread = default;
            return new byte[count];
        }
        var bytes = unread[..count];
        unread = unread[count..];
        return bytes;
    }
}
