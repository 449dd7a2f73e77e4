namespace Marchwyn.Rooms.Protocol;

/// <summary>The data that a player sets for itself: its nickname and custom properties.</summary>
public sealed record PlayerInfo(string Nickname, PropertyTable Properties)
{
    public void Write(MessageWriter writer)
    {
        writer.Name(Nickname);
        writer.Properties(Properties);
    }

    public static PlayerInfo Read(ref MessageReader reader) => new(reader.Nickname(), reader.Properties());
}
