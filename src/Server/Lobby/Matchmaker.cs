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
    /// How long a client waits for a room that admits nobody for a moment, or for his friends to leave their last match.
    /// </summary>
    private static readonly TimeSpan EntryTime = TimeSpan.FromSeconds(10);

    /// <summary>
    /// How long he looks for one, while others take the last seats or are about to open a room. Then he opens one himself,
    /// and those who still look find it.
    /// </summary>
    private static readonly TimeSpan SearchTime = TimeSpan.FromSeconds(5);

    private static readonly TimeSpan RetryInterval = TimeSpan.FromMilliseconds(250);

    /// <summary>Returns null when the client has entered a room, else the reason.</summary>
    public Task<JoinFailure?> EnterAsync(Session session, RoomRequest request) =>
        request.Name.Length > 0 ? EnterNamedAsync(session, request) : SearchAsync(session, request);

    private async Task<JoinFailure?> EnterNamedAsync(Session session, RoomRequest request)
    {
        request = request with { OwnsCode = await codes.IsOwnAsync(session.UserId, request.Name) };
        // his own code is always free, whatever his neighbours have tried
        if (!request.OwnsCode && !await MayAskForAsync(session, request.Name))
            return JoinFailure.Unknown;
        long start = time.GetTimestamp();
        while (true)
        {
            var failure = await EnterAsync(session, request, request.Name);
            bool isOver = failure == JoinFailure.Closed && request.MayCreate && FriendsCode.IsCode(request.Name);
            if (failure != JoinFailure.Busy && !isOver)
            {
                if (request.OwnsCode)
                    session.IsOwnerTold = failure == JoinFailure.NameTaken;
                return failure;
            }
            if (session.IsClosed || time.GetElapsedTime(start) > EntryTime)
                return isOver ? failure : JoinFailure.Full;
            await Task.Delay(RetryInterval, time);
        }
    }

    private async Task<JoinFailure?> SearchAsync(Session session, RoomRequest request)
    {
        var writer = new MessageWriter();
        writer.Properties(request.Options.Properties);
        byte[] expected = writer.Written.ToArray();
        var lobby = grains.GetGrain<ILobbyGrain>(session.Lobby);
        string[] refused = [];
        long start = time.GetTimestamp();
        while (!session.IsClosed && time.GetElapsedTime(start) < SearchTime)
        {
            string? found = await session.AddressUse.Searches.TakeAsync(() =>
                lobby.FindRoom(request.Options.MaxPlayers, expected, refused)
            );
            if (found is not { } name)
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

    /// <summary>Nobody may find the rooms of friends by trying one code after the other.</summary>
    private async Task<bool> MayAskForAsync(Session session, string name)
    {
        if (!FriendsCode.IsCode(name))
            return true;
        var guesses = session.AddressUse.Guesses;
        if (!guesses.TryTake())
            return false;
        if (await grains.GetGrain<IRoomGrain>(EnterRequest.KeyOf(session.Lobby, name)).Exists())
            guesses.GiveBack();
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
