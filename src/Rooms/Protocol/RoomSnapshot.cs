/*
 * Packs all that a newcomer needs into one message and unpacks it again. Write and Read go through
 * the fields in the same order, leaving options and players to their own types. The players come
 * last, preceded by their number.
 */
namespace Marchwyn.Rooms.Protocol;

/// <summary>The state of a room, sent to a client that enters it.</summary>
public sealed record RoomSnapshot(
    string Name,
    bool IsCreated,
    int Actor,
    int Master,
    int Time,
    byte LevelNumber,
    string Level,
    RoomOptions Options,
    PlayerRecord[] Players
)
{
    public void Write(MessageWriter writer)
    {
        writer.Name(Name);
        writer.Bool(IsCreated);
        writer.UShort(Actor);
        writer.UShort(Master);
        writer.Int(Time);
        writer.Byte(LevelNumber);
        writer.Name(Level);
        Options.Write(writer);
        // ReadPlayers takes this byte as its loop count, so at most 255 players fit.
        writer.Byte((byte)Players.Length);
        foreach (var player in Players)
            player.Write(writer);
    }

    public static RoomSnapshot Read(ref MessageReader reader) =>
        new(
            reader.Name(),
            reader.Bool(),
            reader.UShort(),
            reader.UShort(),
            reader.Int(),
            reader.Byte(),
            reader.Name(),
            RoomOptions.Read(ref reader),
            ReadPlayers(ref reader)
        );

    private static PlayerRecord[] ReadPlayers(ref MessageReader reader)
    {
        var players = new List<PlayerRecord>();
        // A failed reader ends the loop early: if the third of 200 records fails, three are
        // returned, and only Failed tells.
        for (int count = reader.Byte(); count > 0 && !reader.Failed; count--)
            players.Add(PlayerRecord.Read(ref reader));
        return [.. players];
    }
}
