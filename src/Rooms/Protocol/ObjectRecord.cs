namespace Marchwyn.Rooms.Protocol;

using System.Numerics;

/// <summary>The creation of a network object.</summary>
/// <param name="SentAt">Room time of the creation. It comes first, so that a relay can replace it easily.</param>
/// <param name="Owner">The owner's actor number; 0 for the room, whose objects the master controls.</param>
/// <param name="Level">The number of the creator's level; the object is destroyed with that level.</param>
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
