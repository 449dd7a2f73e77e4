/*
 * Decodes values that carry their own type: a kind byte, then a payload whose layout depends on
 * that kind. Value builds the object, and Values and Properties repeat it behind a one-byte count.
 * SkipValues walks the same layout without building a list, so a new kind needs a case in both
 * switches and in MessageWriter.Value. A bad field calls Fail, which empties the unread span and
 * ends the loops, so a result means nothing until Failed or IsComplete has been checked.
 */
namespace Marchwyn.Rooms.Protocol;

public ref partial struct MessageReader
{
    /// <summary>
    /// Boxed once and shared, so that reading a flag allocates nothing.
    /// </summary>
    private static readonly object BoxedTrue = true;
    private static readonly object BoxedFalse = false;

    /// <summary>
    /// A null result can be a sent null or a failure; only Failed tells them apart.
    /// </summary>
    public object? Value() =>
        (ValueKind)Byte() switch
        {
            ValueKind.Null => null,
            ValueKind.False => BoxedFalse,
            ValueKind.True => BoxedTrue,
            ValueKind.Byte => Byte(),
            ValueKind.Int => Int(),
            ValueKind.Float => Float(),
            ValueKind.Double => Double(),
            ValueKind.Text => Text(),
            ValueKind.Bytes => Bytes(),
            ValueKind.IntArray => IntArray(),
            ValueKind.Vector2 => Vector2(),
            ValueKind.Vector3 => Vector3(),
            _ => Unknown(),
        };

    /// <summary>A list of values, prefixed with its count.</summary>
    public object?[] Values()
    {
        int count = Count();
        if (count == 0)
            return [];
        var values = new object?[count];
        // A failure midway leaves the rest of the array null, at its full length.
        for (int i = 0; i < count && !Failed; i++)
            values[i] = Value();
        return values;
    }

    public PropertyTable Properties()
    {
        int count = Count();
        var table = new PropertyTable();
        for (int i = 0; i < count && !Failed; i++)
            table[Name()] = Value();
        return table;
    }

    /// <summary>Validates and skips a list of values, for a relay that forwards them unchanged.</summary>
    public void SkipValues()
    {
        int count = Count();
        for (int i = 0; i < count && !Failed; i++)
            SkipValue();
    }

    /// <summary>Whether the rest of the message is exactly one valid list of values.</summary>
    public bool IsValueList()
    {
        SkipValues();
        return IsComplete;
    }

    private void SkipValue()
    {
        switch ((ValueKind)Byte())
        {
            case ValueKind.Null or ValueKind.False or ValueKind.True:
                break;
            case ValueKind.Byte:
                Take(1);
                break;
            case ValueKind.Int:
                Take(4);
                break;
            case ValueKind.Float:
                // Read rather than skipped by size, so that NaN and infinity fail here as they do
                // in Value.
                Float();
                break;
            case ValueKind.Double:
                Double();
                break;
            case ValueKind.Vector2:
                Vector2();
                break;
            case ValueKind.Vector3:
                Vector3();
                break;
            case ValueKind.Text:
                TakeUtf8(UShort(), Limits.Text);
                break;
            case ValueKind.Bytes:
                Take(Size(Limits.Bytes));
                break;
            case ValueKind.IntArray:
                Take(4 * Size(Limits.IntArray));
                break;
            default:
                Fail();
                break;
        }
    }

    private byte[] Bytes() => Take(Size(Limits.Bytes)).ToArray();

    private int[] IntArray()
    {
        int count = Size(Limits.IntArray);
        // a count without its data must not cause an allocation
        if (4 * count > Remaining)
            Fail();
        var numbers = new int[Failed ? 0 : count];
        for (int i = 0; i < numbers.Length; i++)
            numbers[i] = Int();
        return numbers;
    }

    private int Count()
    {
        int count = Byte();
        // A value takes at least its kind byte, so a count of 5 with 3 bytes left fails before an
        // array is allocated.
        if (count > Limits.Values || count > Remaining)
            Fail();
        return Failed ? 0 : count;
    }

    /// <summary>
    /// Reads a two-byte length. It is 0 after a failure, so callers then take nothing.
    /// </summary>
    private int Size(int max)
    {
        int size = UShort();
        if (size > max)
            Fail();
        return Failed ? 0 : size;
    }

    private object? Unknown()
    {
        Fail();
        return null;
    }
}
