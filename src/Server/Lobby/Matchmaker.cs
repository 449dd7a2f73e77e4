namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Rooms;

/// <summary>Places clients in rooms anywhere in the cluster.</summary>
internal sealed class Matchmaker(
    IGrainFactory grains,
    ClusterGateway gateway,
    SessionRegistry sessions,
    TimeProvider time
)
{
    /// <summary>Another client may take the last seat first; the search is then repeated.</summary>
    private const int MaxAttempts = 5;

    /// <summary>The wait while another client creates a matching room.</summary>
    private const int RetryDelayMilliseconds = 250;

    /// <summary>Returns null when the client has entered a room, else the reason.</summary>
    public async Task<JoinFailure?> EnterAsync(Session session, RoomRequest request)
    {
        if (request.Name.Length > 0)
            return await EnterAsync(session, request, request.Name);

        var writer = new MessageWriter();
        writer.Properties(request.Options.Properties);
        byte[] expected = writer.Written.ToArray();
        var lobby = grains.GetGrain<ILobbyGrain>(session.Lobby);
        for (int i = 0; i < MaxAttempts && !session.IsClosed; i++)
        {
            if (await lobby.FindRoom(request.Options.MaxPlayers, expected) is not { } name)
                break;
            if (name.Length == 0)
                await Task.Delay(TimeSpan.FromMilliseconds(RetryDelayMilliseconds), time);
            else if (await EnterAsync(session, request, name) is null)
                return null;
        }

        return JoinFailure.NoSuchRoom;
    }

    private async Task<JoinFailure?> EnterAsync(Session session, RoomRequest request, string name)
    {
        var room = grains.GetGrain<IRoomGrain>(EnterRequest.KeyOf(session.Lobby, name));
        var remoteRoom = new RemoteRoom(room, session);
        session.Room = remoteRoom; // a local room replaces it with itself
        JoinFailure? failure;
        try
        {
            failure = await room.Enter(
                EnterRequest.Create(sessions.ServerId, gateway.Reference, session, request, name)
            );
        }
        catch
        {
            // after a timeout the client may have a seat, or still get one: end both the connection and the seat
            session.Disconnect(ConnectionFailure.ServerClosed);
            remoteRoom.Leave(session);
            throw;
        }

        if (failure != null)
            session.Room = null;
        // the connection closed while the client was entering
        if (session.IsClosed)
            session.Room?.Leave(session);
        return failure;
    }
}
