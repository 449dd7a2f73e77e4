namespace Marchwyn.Rooms.Protocol;

using System.Numerics;

/// <summary>The creation of a network object.</summary>
/// <param name="SentAt">Room time at which it was created. It stands first, so that a relay can set it in place.</param>
/// <param name="Owner">The owning player's actor number; 0: the room, for which the master acts.</param>
/// <param name="Level">Number of the level that the creator was in; the object is gone with it.</param>
public sealed record ObjectRecord(
    int SentAt,
    int Id,
    int Owner,
    byte Level,
    string Template,
    Vector3 Position,
    Quaternion Rotation,
    object?[] Values
)
{
    public void Write(MessageWriter writer)
    {
        writer.Int(SentAt);
        writer.Int(Id);
        writer.UShort(Owner);
        writer.Byte(Level);
        writer.Name(Template);
        writer.Vector3(Position);
        writer.Quaternion(Rotation);
        writer.Values(Values);
    }

    public static ObjectRecord Read(ref MessageReader reader) =>
        new(
            reader.Int(),
            reader.Int(),
            reader.UShort(),
            reader.Byte(),
            reader.Name(),
            reader.Vector3(),
            reader.Quaternion(),
            reader.Values()
        );
}
