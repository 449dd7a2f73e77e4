namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// The types that properties, creation values, call arguments and streams can hold; one byte before each value.
/// </summary>
public enum ValueKind : byte
{
    Null,
    False,
    True,
    Byte,
    Int,
    Float,
    Double,
    Text,
    Bytes,
    IntArray,
    Vector2,
    Vector3,
}
