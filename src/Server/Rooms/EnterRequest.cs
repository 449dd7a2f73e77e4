namespace Marchwyn.Server.Rooms;

using System.Net;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>A client's request to enter a named room, as passed to that room's grain.</summary>
/// <param name="Gateway">The server that the client is connected to.</param>
/// <param name="Options">The options of a new room, serialized.</param>
[GenerateSerializer, Immutable]
internal sealed record EnterRequest(
    [property: Id(0)] string Lobby,
    [property: Id(1)] string Name,
    [property: Id(2)] bool MayCreate,
    [property: Id(3)] bool MayJoin,
    [property: Id(4)] byte[] Options,
    [property: Id(5)] byte[] Player,
    [property: Id(6)] string UserId,
    [property: Id(7)] Guid SessionId,
    [property: Id(8)] Guid ServerId,
    [property: Id(9)] IClusterGateway Gateway,
    [property: Id(10)] IPAddress Address,
    [property: Id(11)] bool OwnsCode,
    [property: Id(12)] bool IsOwnerTold
)
{
    /// <summary>The key of the room's grain.</summary>
    public string Key => KeyOf(Lobby, Name);

    public static string KeyOf(string lobby, string name) => $"{lobby}/{name}";

    public static EnterRequest Create(
        Guid server,
        IClusterGateway gateway,
        Session session,
        RoomRequest request,
        string name
    )
    {
        var options = new MessageWriter();
        request.Options.Write(options);
        var player = new MessageWriter();
        request.Player.Write(player);
        return new EnterRequest(
            session.Lobby,
            name,
            request.MayCreate,
            request.MayJoin,
            options.Written.ToArray(),
            player.Written.ToArray(),
            session.UserId,
            session.SessionId,
            server,
            gateway,
            session.Address,
            request.OwnsCode,
            session.IsOwnerTold
        );
    }

    public RoomOptions ReadOptions()
    {
        var reader = new MessageReader(Options);
        return RoomOptions.Read(ref reader);
    }

    public PlayerInfo ReadPlayer()
    {
        var reader = new MessageReader(Player);
        return PlayerInfo.Read(ref reader);
    }
}
