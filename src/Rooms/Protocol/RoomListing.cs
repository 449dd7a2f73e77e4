/*
 * Turns a lobby entry into message bytes and back; Read's arguments are evaluated left to right,
 * so their order must stay that of Write.
 */
namespace Marchwyn.Rooms.Protocol;

/// <summary>One entry of the lobby's room list.</summary>
public sealed record RoomListing(string Name, int PlayerCount, byte MaxPlayers, bool IsOpen, PropertyTable Properties)
{
    public void Write(MessageWriter writer)
    {
        writer.Name(Name);
        // The count travels as one byte, so it must lie within 0 to 255.
        writer.Byte((byte)PlayerCount);
        writer.Byte(MaxPlayers);
        writer.Bool(IsOpen);
        writer.Properties(Properties);
    }

    public static RoomListing Read(ref MessageReader reader) =>
        new(reader.Name(), reader.Byte(), reader.Byte(), reader.Bool(), reader.Properties());
}
