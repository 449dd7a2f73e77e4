namespace Marchwyn.Rooms.Protocol;

/// <summary>What is common to all values that travel.</summary>
public static class RoomValue
{
    /// <summary>The value as the others will read it: an enumeration becomes its number, everything else stays.</summary>
    public static object? Plain(object? value) =>
        value switch
        {
            Enum when Enum.GetUnderlyingType(value.GetType()) == typeof(byte) => (object)Convert.ToByte(value), // not widened to the int below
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
