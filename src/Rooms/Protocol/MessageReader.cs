namespace Marchwyn.Rooms.Protocol;

using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Unicode;

/// <summary>
/// Reads an untrusted message and never throws. After the first invalid field, <see cref="Failed"/> is true and every
/// read returns a default value, so the caller checks once, at the end.
/// </summary>
public ref partial struct MessageReader(ReadOnlySpan<byte> message)
{
    private ReadOnlySpan<byte> unread = message;

    public bool Failed { get; private set; }

    public readonly int Remaining => unread.Length;

    /// <summary>The whole message was read and was valid.</summary>
    public readonly bool IsComplete => !Failed && unread.IsEmpty;

    /// <summary>The bytes that have not been read yet.</summary>
    public readonly ReadOnlySpan<byte> Unread => unread;

    public void Fail()
    {
        Failed = true;
        unread = default;
    }

    public byte Byte() => Take(1) is { IsEmpty: false } taken ? taken[0] : (byte)0;

    public bool Bool()
    {
        byte value = Byte();
        if (value > 1)
            Fail();
        return value == 1;
    }

    public int UShort() => Take(2) is { IsEmpty: false } taken ? BinaryPrimitives.ReadUInt16LittleEndian(taken) : 0;

    public int Int() => Take(4) is { IsEmpty: false } taken ? BinaryPrimitives.ReadInt32LittleEndian(taken) : 0;

    public float Float() =>
        (float)Finite(Take(4) is { IsEmpty: false } taken ? BinaryPrimitives.ReadSingleLittleEndian(taken) : 0);

    public double Double() =>
        Finite(Take(8) is { IsEmpty: false } taken ? BinaryPrimitives.ReadDoubleLittleEndian(taken) : 0);

    public Vector2 Vector2() => new(Coordinate(), Coordinate());

    public Vector3 Vector3() => new(Coordinate(), Coordinate(), Coordinate());

    public Quaternion Quaternion() => new(Float(), Float(), Float(), Float());

    /// <summary>Reads an enum that is backed by a byte; an undefined value fails.</summary>
    public T Enumeration<T>()
        where T : struct, Enum
    {
        var value = Unsafe.BitCast<byte, T>(Byte());
        if (!Enum.IsDefined(value))
            Fail();
        return Failed ? default : value;
    }

    /// <summary>
    /// A short string without control characters: logs contain names, and a terminal would obey them. Names that were read
    /// before come from a cache and allocate nothing.
    /// </summary>
    public string Name() => NameCache.Get(TakeName());

    /// <summary>Validates and skips a name; returns its length in bytes.</summary>
    public int SkipName() => TakeName().Length;

    /// <summary>A player's name, with any characters; whoever shows it cleans it.</summary>
    public string Nickname() => NameCache.Get(TakeUtf8(Byte(), Limits.Name));

    public string Text() => Encoding.UTF8.GetString(TakeUtf8(UShort(), Limits.Text));

    private ReadOnlySpan<byte> TakeName()
    {
        const byte SecondControls = 0xC2;
        var name = TakeUtf8(Byte(), Limits.Name);
        for (int i = 0; i < name.Length; i++)
        {
            // beyond ASCII, the control characters are U+0080 to U+009F
            if (name[i] < ' ' || name[i] == 0x7F || (name[i] == SecondControls && name[i + 1] < 0xA0))
            {
                Fail();
                return default;
            }
        }
        return name;
    }

    /// <summary>Invalid UTF-8 would grow when decoded, and could then not be written back within its limit.</summary>
    private ReadOnlySpan<byte> TakeUtf8(int size, int maxSize)
    {
        var bytes = Take(size);
        if (size <= maxSize && Utf8.IsValid(bytes))
            return bytes;
        Fail();
        return default;
    }

    /// <summary>Rejects NaN and infinity, which would spread through every calculation that uses them.</summary>
    private double Finite(double value)
    {
        if (double.IsFinite(value))
            return value;
        Fail();
        return 0;
    }

    private float Coordinate()
    {
        float value = Float();
        if (Math.Abs(value) > Limits.Coordinate)
            Fail();
        return Failed ? 0 : value;
    }

    public ReadOnlySpan<byte> Take(int size)
    {
        if (size > unread.Length || size < 0)
        {
            Fail();
            return default;
        }
        var taken = unread[..size];
        unread = unread[size..];
        return taken;
    }
}
