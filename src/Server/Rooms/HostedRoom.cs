namespace Marchwyn.Server.Rooms;

using System.Diagnostics.CodeAnalysis;
using System.Net;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;
using Marchwyn.Server.Lobby;

/// <summary>
/// A room on this server. Players enter through its grain; their messages are then handled directly on the network
/// threads, under a lock, so no message waits for a grain.
/// </summary>
internal sealed class HostedRoom : IRoomOutput, IRoomHandle
{
    private readonly Lock sync = new();
    private readonly Dictionary<int, Connection> connections = [];
    private readonly Dictionary<int, string> userIds = [];
    private readonly RoomState state;
    private readonly TimeProvider time;
    private readonly Action<HostedRoom> onChanged;
    private Connection? joining;
    private int reportedRevision;

    public HostedRoom(
        string name,
        RoomOptions options,
        RoomLimits limits,
        TimeProvider time,
        TimeProvider roomTime,
        Action<HostedRoom> onChanged
    )
    {
        state = new RoomState(name, options, limits, this, roomTime);
        this.time = time;
        this.onChanged = onChanged;
    }

    /// <summary>The last player has left. Nobody can enter any more; the name can be used for a new room.</summary>
    public bool IsEnded { get; private set; }

    /// <summary>Another room bears the name now. This one goes on, but nobody can find it any more.</summary>
    public bool IsNameless { get; set; }

    /// <summary>The player is not in the room, and could not meet his friends in it.</summary>
    /// <param name="seats">How many his own room would have.</param>
    public bool IsShutTo(string userId, int seats)
    {
        lock (sync)
            return state.IsShutTo(userId, seats);
    }

    /// <summary>The owner of the friends' code finds many who have come from one address: friends, or a stranger.</summary>
    public bool IsCrowdedFor(string userId, IPAddress address)
    {
        // on loopback everybody counts for himself, so the address doesn't tell who is beside him
        string? own = IPAddress.IsLoopback(address) ? null : LimitedAddress.Of(address).ToString();
        lock (sync)
            return state.IsCrowdedFor(userId, own);
    }

    /// <summary>Players may enter, but only by the room's name: friends gather here, and their match has not begun.</summary>
    public bool IsGathering
    {
        get
        {
            lock (sync)
                return state.Options is { IsOpen: true, IsVisible: false };
        }
    }

    /// <summary>The owner of the friends' code finds those who were faster, and becomes their master.</summary>
    public bool IsWaitingForOwner
    {
        get
        {
            lock (sync)
                return state.IsWaitingForOwner;
        }
    }

    /// <summary>It was closed some time ago, as at the end of a match.</summary>
    public bool IsOver
    {
        get
        {
            lock (sync)
                return state.IsOver;
        }
    }

    /// <summary>All who are in the room are this one player.</summary>
    public bool HoldsNobodyBut(string userId)
    {
        lock (sync)
            return userIds.Values.All(other => other == userId);
    }

    /// <summary>The room's current state, for its lobby.</summary>
    public RoomReport CreateReport()
    {
        lock (sync)
        {
            var writer = new MessageWriter();
            state.Options.Write(writer);
            return new RoomReport(state.Name, state.PlayerCount, writer.Written.ToArray(), time.GetUtcNow().UtcTicks);
        }
    }

    /// <summary>False when the room has ended.</summary>
    /// <param name="ownRoom">The room that the player would open, if this one's name is his friends' code.</param>
    public bool TryEnter(
        Connection connection,
        string userId,
        PlayerInfo player,
        out JoinFailure? failure,
        RoomOptions? ownRoom = null
    )
    {
        lock (sync)
        {
            failure = null;
            if (IsEnded)
                return false;
            joining = connection;
            int actor = 0;
            try
            {
                string address = LimitedAddress.Of(connection.Address).ToString();
                failure = state.Enter(userId, player, out actor, address, ownRoom);
                if (failure is null)
                    userIds[actor] = userId;
                return true;
            }
            catch
            {
                Remove(actor);
                state.Leave(actor);
                throw;
            }
            finally
            {
                joining = null;
                ReportChanges();
            }
        }
    }

    public Connection? Find(Guid sessionId)
    {
        lock (sync)
        {
            foreach (var connection in connections.Values)
            {
                if (connection.SessionId == sessionId)
                    return connection;
            }
            return null;
        }
    }

    public string? Receive(Session session, ReadOnlySpan<byte> message) => Receive((Connection)session, message);

    public string? Receive(Connection connection, ReadOnlySpan<byte> message)
    {
        lock (sync)
        {
            if (!Contains(connection))
                return null;
            string? refusal = state.Receive(connection.Actor, message);
            if (message[0] == (byte)ClientMessage.LeaveRoom && refusal is null)
                Remove(connection.Actor);
            ReportChanges();
            return refusal;
        }
    }

    public void Leave(Session session) => Leave((Connection)session);

    public void Leave(Connection connection)
    {
        lock (sync)
        {
            if (!Contains(connection))
                return;
            Remove(connection.Actor);
            state.Leave(connection.Actor);
            ReportChanges();
        }
    }

    void IRoomOutput.Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable)
    {
        foreach (int actor in actors)
        {
            if (connections.TryGetValue(actor, out var connection) || TryAddJoining(actor, out connection))
                connection.Send(message, isReliable);
        }
    }

    void IRoomOutput.ReportWaiting(int actor, int bytes)
    {
        if (connections.TryGetValue(actor, out var connection))
            connection.HandleWaiting(bytes);
    }

    private void Remove(int actor)
    {
        userIds.Remove(actor);
        if (connections.Remove(actor, out var connection))
            connection.OnLeft();
    }

    private bool Contains(Connection connection) =>
        connections.TryGetValue(connection.Actor, out var known) && known == connection;

    // the first message to an unknown actor is the joining player's Joined
    private bool TryAddJoining(int actor, [NotNullWhen(true)] out Connection? connection)
    {
        connection = joining;
        joining = null;
        if (connection is null)
            return false;
        connection.Actor = actor;
        connections.Add(actor, connection);
        connection.OnEntered(this);
        return true;
    }

    private void ReportChanges()
    {
        IsEnded = state.PlayerCount == 0;
        if (state.Revision == reportedRevision && !IsEnded)
            return;
        reportedRevision = state.Revision;
        onChanged(this);
    }
}
