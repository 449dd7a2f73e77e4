namespace Marchwyn.Rooms.Protocol;

/// <summary>What a player says about itself: its name and its custom properties.</summary>
public sealed record PlayerCard(string Nickname, PropertyTable Properties)
{
    public void Write(MessageWriter writer)
    {
        writer.Name(Nickname);
        writer.Properties(Properties);
    }

    public static PlayerCard Read(ref MessageReader reader) => new(reader.Name(), reader.Properties());
}
