namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>A client that wants to enter a room.</summary>
/// <param name="Gate">The server that the client is connected to.</param>
/// <param name="Options">What the room is created with, written as in a message.</param>
[GenerateSerializer, Immutable]
internal sealed record RoomEntry(
    [property: Id(0)] string Lobby,
    [property: Id(1)] string Name,
    [property: Id(2)] bool MayCreate,
    [property: Id(3)] bool MayJoin,
    [property: Id(4)] byte[] Options,
    [property: Id(5)] byte[] Card,
    [property: Id(6)] string UserId,
    [property: Id(7)] Guid Session,
    [property: Id(8)] Guid Server,
    [property: Id(9)] IClusterGate Gate
)
{
    /// <summary>The room's grain.</summary>
    public string Key => KeyOf(Lobby, Name);

    public static string KeyOf(string lobby, string name) => $"{lobby}/{name}";

    public static RoomEntry Create(Guid server, IClusterGate gate, Session session, RoomRequest request, string name)
    {
        var options = new MessageWriter();
        request.Options.Write(options);
        var card = new MessageWriter();
        request.Card.Write(card);
        return new RoomEntry(
            session.Lobby,
            name,
            request.MayCreate,
            request.MayJoin,
            options.Written.ToArray(),
            card.Written.ToArray(),
            session.UserId,
            session.SessionId,
            server,
            gate
        );
    }

    public RoomOptions ReadOptions()
    {
        var reader = new MessageReader(Options);
        return RoomOptions.Read(ref reader);
    }

    public PlayerCard ReadCard()
    {
        var reader = new MessageReader(Card);
        return PlayerCard.Read(ref reader);
    }
}
