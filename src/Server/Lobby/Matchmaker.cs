namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Rooms;

/// <summary>Places clients in rooms anywhere in the cluster.</summary>
internal sealed class Matchmaker(
    IGrainFactory grains,
    ClusterGateway gateway,
    SessionRegistry sessions,
    FriendsCodes codes,
    TimeProvider time
)
{
    /// <summary>
    /// How long a client looks for a room, while others take the last seats or are about to open one. Then he opens one
    /// himself, and those who still look find it.
    /// </summary>
    private static readonly TimeSpan SearchTime = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan RetryInterval = TimeSpan.FromMilliseconds(250);

    /// <summary>Returns null when the client has entered a room, else the reason.</summary>
    public async Task<JoinFailure?> EnterAsync(Session session, RoomRequest request)
    {
        if (request.Name.Length > 0)
            return await MayAskForAsync(session, request.Name)
                ? await EnterAsync(session, request, request.Name)
                : JoinFailure.Unknown;

        var writer = new MessageWriter();
        writer.Properties(request.Options.Properties);
        byte[] expected = writer.Written.ToArray();
        var lobby = grains.GetGrain<ILobbyGrain>(session.Lobby);
        string[] refused = [];
        long start = time.GetTimestamp();
        while (!session.IsClosed && time.GetElapsedTime(start) < SearchTime)
        {
            if (await lobby.FindRoom(request.Options.MaxPlayers, expected, refused) is not { } name)
                break;
            if (name.Length == 0)
            {
                await Task.Delay(RetryInterval, time);
                continue;
            }
            var failure = await TakeSeatAsync(lobby, session, request, name);
            // another room would refuse a bad request too
            if (failure is null or JoinFailure.BadRequest)
                return failure;
            refused = [.. refused, name];
        }

        return JoinFailure.NoSuchRoom;
    }

    private async Task<bool> MayAskForAsync(Session session, string name)
    {
        if (!FriendsCode.IsCode(name))
            return true;
        if (!await codes.MayTryAsync(session.Address, session.UserId, name))
            return false;
        if (await grains.GetGrain<IRoomGrain>(EnterRequest.KeyOf(session.Lobby, name)).Exists())
            codes.Forgive(session.Address);
        return true;
    }

    /// <summary>Enters a room in which the lobby has booked a seat, or gives that back.</summary>
    private async Task<JoinFailure?> TakeSeatAsync(ILobbyGrain lobby, Session session, RoomRequest request, string name)
    {
        JoinFailure? failure = JoinFailure.Unknown;
        try
        {
            return failure = await EnterAsync(session, request, name);
        }
        finally
        {
            if (failure != null)
                await lobby.ReleaseSeat(
                    name,
                    wasShut: failure is JoinFailure.Full or JoinFailure.Closed or JoinFailure.NoSuchRoom
                );
        }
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
