namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Rooms;

/// <summary>Brings clients into rooms, on whichever server these are.</summary>
internal sealed class Matchmaker(IGrainFactory grains, ClusterGate gate, Sessions sessions, TimeProvider time)
{
    /// <summary>Others may take the last place first; then there is another room.</summary>
    private const int Tries = 5;

    /// <summary>While somebody else opens a room that fits.</summary>
    private const int PauseMilliseconds = 250;

    /// <summary>Lets the client into a room, or says why not.</summary>
    public async Task<JoinFailure?> EnterAsync(Session session, RoomRequest request)
    {
        if (request.Name.Length > 0)
            return await EnterAsync(session, request, request.Name);

        var writer = new MessageWriter();
        writer.Properties(request.Options.Properties);
        byte[] expected = writer.Written.ToArray();
        var lobby = grains.GetGrain<ILobbyGrain>(session.Lobby);
        for (int i = 0; i < Tries && !session.IsGone; i++)
        {
            if (await lobby.Find(request.Options.MaxPlayers, expected) is not { } name)
                break;
            if (name.Length == 0)
                await Task.Delay(TimeSpan.FromMilliseconds(PauseMilliseconds), time);
            else if (await EnterAsync(session, request, name) is null)
                return null;
        }

        return JoinFailure.NoSuchRoom;
    }

    private async Task<JoinFailure?> EnterAsync(Session session, RoomRequest request, string name)
    {
        var room = grains.GetGrain<IRoomGrain>(RoomEntry.KeyOf(session.Lobby, name));
        var passage = new DistantRoom(room, session);
        session.Room = passage; // a room of this server puts itself in its place
        JoinFailure? failure;
        try
        {
            failure = await room.Enter(RoomEntry.Create(sessions.Server, gate.Reference, session, request, name));
        }
        catch
        {
            // after a timeout the client may have a seat, or still get one: end both the connection and the seat
            session.Disconnect(ConnectionFailure.ServerClosed);
            passage.Leave(session);
            throw;
        }

        if (failure != null)
            session.Room = null;
        // its connection was lost while it entered
        if (session.IsGone)
            session.Room?.Leave(session);
        return failure;
    }
}
