namespace Marchwyn.Rooms.Protocol;

/// <summary>Helpers for the values that messages carry.</summary>
public static class RoomValue
{
    /// <summary>The value as a receiver reads it: an enum becomes its number, and other values are unchanged.</summary>
    public static object? Normalize(object? value) =>
        value switch
        {
            // the cast stops the byte from being widened to int
            Enum when Enum.GetUnderlyingType(value.GetType()) == typeof(byte) => (object)Convert.ToByte(value),
            Enum => Convert.ToInt32(value),
            _ => value,
        };

    /// <summary>Same type and same content.</summary>
    public static bool AreEqual(object? left, object? right) =>
        (left, right) switch
        {
            (byte[] a, byte[] b) => a.AsSpan().SequenceEqual(b),
            (int[] a, int[] b) => a.AsSpan().SequenceEqual(b),
            _ => Equals(left, right),
        };
}
