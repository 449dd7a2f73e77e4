namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;
using Marchwyn.Server.Lobby;

/// <summary>
/// A room of this server. Its grain lets players in; what they say then comes straight from the network's threads,
/// one at a time, and leaves at once: no message waits for a grain.
/// </summary>
internal sealed class HostedRoom : IRoomOutput, IRoomSide
{
    private readonly Lock gate = new();
    private readonly Dictionary<int, Line> lines = [];
    private readonly RoomState state;
    private readonly TimeProvider time;
    private readonly Action<HostedRoom> changed;
    private Line? newcomer;
    private int toldRevision;

    public HostedRoom(
        string name,
        RoomOptions options,
        RoomLimits limits,
        TimeProvider time,
        Action<HostedRoom> changed
    )
    {
        state = new RoomState(name, options, limits, this, time);
        this.time = time;
        this.changed = changed;
    }

    /// <summary>The last player has gone. Nobody enters any more; a room of this name is a new one.</summary>
    public bool IsOver { get; private set; }

    /// <summary>The room as it is now, for its lobby.</summary>
    public RoomReport Report()
    {
        lock (gate)
        {
            var writer = new MessageWriter();
            state.Options.Write(writer);
            return new RoomReport(state.Name, state.PlayerCount, writer.Written.ToArray(), time.GetUtcNow().UtcTicks);
        }
    }

    /// <summary>False when the room is over.</summary>
    public bool TryEnter(Line line, string userId, PlayerCard card, out JoinFailure? failure)
    {
        lock (gate)
        {
            failure = null;
            if (IsOver)
                return false;
            newcomer = line;
            int actor = 0;
            try
            {
                failure = state.Enter(userId, card, out actor);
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
                newcomer = null;
                TellChanges();
            }
        }
    }

    public Line? Find(Guid sessionId)
    {
        lock (gate)
        {
            foreach (var line in lines.Values)
            {
                if (line.SessionId == sessionId)
                    return line;
            }
            return null;
        }
    }

    public string? Receive(Session session, ReadOnlySpan<byte> message) => Receive((Line)session, message);

    public string? Receive(Line line, ReadOnlySpan<byte> message)
    {
        lock (gate)
        {
            if (!Holds(line))
                return null;
            string? refusal = state.Receive(line.Actor, message);
            if (message[0] == (byte)ClientMessage.LeaveRoom && refusal is null)
                Remove(line.Actor);
            TellChanges();
            return refusal;
        }
    }

    public void Leave(Session session) => Leave((Line)session);

    public void Leave(Line line)
    {
        lock (gate)
        {
            if (!Holds(line))
                return;
            Remove(line.Actor);
            state.Leave(line.Actor);
            TellChanges();
        }
    }

    void IRoomOutput.Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable)
    {
        foreach (int actor in actors)
        {
            if (lines.TryGetValue(actor, out var line) || TakeIn(actor, out line))
                line.Send(message, isReliable);
        }
    }

    private void Remove(int actor)
    {
        if (lines.Remove(actor, out var line))
            line.OnLeft();
    }

    private bool Holds(Line line) => lines.TryGetValue(line.Actor, out var known) && known == line;

    // the first message to an unknown number is the newcomer's welcome
    private bool TakeIn(int actor, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Line? line)
    {
        line = newcomer;
        newcomer = null;
        if (line is null)
            return false;
        line.Actor = actor;
        lines.Add(actor, line);
        line.Enter(this);
        return true;
    }

    private void TellChanges()
    {
        IsOver = state.PlayerCount == 0;
        if (state.Revision == toldRevision && !IsOver)
            return;
        toldRevision = state.Revision;
        changed(this);
    }
}
