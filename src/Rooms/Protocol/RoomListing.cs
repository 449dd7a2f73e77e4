namespace Marchwyn.Rooms.Protocol;

/// <summary>A room as the lobby shows it.</summary>
public sealed record RoomListing(string Name, int PlayerCount, byte MaxPlayers, bool IsOpen, PropertyTable Properties)
{
    public void Write(MessageWriter writer)
    {
        writer.Name(Name);
        writer.Byte((byte)PlayerCount);
        writer.Byte(MaxPlayers);
        writer.Bool(IsOpen);
        writer.Properties(Properties);
    }

    public static RoomListing Read(ref MessageReader reader) =>
        new(reader.Name(), reader.Byte(), reader.Byte(), reader.Bool(), reader.Properties());
}
