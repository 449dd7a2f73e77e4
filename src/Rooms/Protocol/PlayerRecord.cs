namespace Marchwyn.Rooms.Protocol;

/// <summary>A player as sent to the room's clients. The server assigns the actor number and the user id.</summary>
public sealed record PlayerRecord(int Actor, string UserId, PlayerInfo Info)
{
    public void Write(MessageWriter writer)
    {
        writer.UShort(Actor);
        writer.Name(UserId);
        Info.Write(writer);
    }

    public static PlayerRecord Read(ref MessageReader reader) =>
        new(reader.UShort(), reader.Name(), PlayerInfo.Read(ref reader));
}
