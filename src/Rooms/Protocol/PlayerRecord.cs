namespace Marchwyn.Rooms.Protocol;

/// <summary>A player as sent to the room's clients. The server assigns the actor number and the user id.</summary>
public sealed record PlayerRecord(int Actor, string UserId, PlayerCard Card)
{
    public void Write(MessageWriter writer)
    {
        writer.UShort(Actor);
        writer.Name(UserId);
        Card.Write(writer);
    }

    public static PlayerRecord Read(ref MessageReader reader) =>
        new(reader.UShort(), reader.Name(), PlayerCard.Read(ref reader));
}
