/*
 * Encodes values in the form that MessageReader.Value decodes: a kind byte, then the payload of
 * that kind. Value picks the kind from the runtime type, while Values and Properties put a
 * one-byte count before a run of values. The limits are those that the reader enforces, and
 * exceeding one throws. By then earlier parts, such as the kind byte, may be in the buffer, so the
 * message has to be started again after an exception.
 */
namespace Marchwyn.Rooms.Protocol;

using System.Numerics;

public sealed partial class MessageWriter
{
    /// <summary>
    /// Writes a value with its type. An enum is written as its number: a byte if it is backed by one, else an int.
    /// </summary>
    public void Value(object? value)
    {
        switch (value)
        {
            case null:
                Kind(ValueKind.Null);
                break;
            // The kind itself holds the flag, so a bool takes one byte and has no payload.
            case bool flag:
                Kind(flag ? ValueKind.True : ValueKind.False);
                break;
            case byte number:
                Kind(ValueKind.Byte);
                Byte(number);
                break;
            case int number:
                Kind(ValueKind.Int);
                Int(number);
                break;
            case float number:
                Kind(ValueKind.Float);
                Float(number);
                break;
            case double number:
                Kind(ValueKind.Double);
                Double(number);
                break;
            case string text:
                Kind(ValueKind.Text);
                Text(text);
                break;
            case byte[] bytes:
                Kind(ValueKind.Bytes);
                Bytes(bytes);
                break;
            case int[] numbers:
                Kind(ValueKind.IntArray);
                IntArray(numbers);
                break;
            case Vector2 vector:
                Kind(ValueKind.Vector2);
                Vector2(vector);
                break;
            case Vector3 vector:
                Kind(ValueKind.Vector3);
                Vector3(vector);
                break;
            case Enum:
                // Passes through this switch a second time with the enum's number, so what
                // Normalize returns must match one of the cases above.
                Value(RoomValue.Normalize(value));
                break;
            default:
                throw new ArgumentException(
                    $"a {value.GetType().Name} cannot be sent, expected bool, byte, int, float, double, "
                        + "string, byte[], int[], Vector2, Vector3 or an enumeration"
                );
        }
    }

    /// <summary>A list of values, prefixed with its count.</summary>
    public void Values(ReadOnlySpan<object?> values)
    {
        if (values.Length > Limits.Values)
            throw new ArgumentException($"{values.Length} values are too many, expected at most {Limits.Values}");
        // The check above keeps the count at 32 or less, so the cast to a byte loses nothing.
        Byte((byte)values.Length);
        foreach (var value in values)
            Value(value);
    }

    public void Properties(PropertyTable table)
    {
        if (table.Count > Limits.Values)
            throw new ArgumentException($"{table.Count} properties are too many, expected at most {Limits.Values}");
        Byte((byte)table.Count);
        foreach (var (key, value) in table)
        {
            // Name before value, without a kind byte for the name: the reader relies on this
            // order.
            Name(key);
            Value(value);
        }
    }

    private void Kind(ValueKind kind) => Byte((byte)kind);

    private void Bytes(byte[] value)
    {
        if (value.Length > Limits.Bytes)
            throw new ArgumentException($"{value.Length} bytes are too many, expected at most {Limits.Bytes}");
        // At most 8192, which fits the two-byte prefix.
        UShort(value.Length);
        Raw(value);
    }

    private void IntArray(int[] value)
    {
        if (value.Length > Limits.IntArray)
            throw new ArgumentException($"{value.Length} numbers are too many, expected at most {Limits.IntArray}");
        // The prefix counts numbers, not bytes: three numbers take 2 + 12 = 14 bytes after the
        // kind.
        UShort(value.Length);
        foreach (int number in value)
            Int(number);
    }
}
