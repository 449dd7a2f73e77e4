namespace Marchwyn.Server.Rooms;

using System.Collections.Concurrent;
using Marchwyn.Rooms.Protocol;

/// <summary>All clients that are connected to this server.</summary>
internal sealed class SessionRegistry
{
    private readonly ConcurrentDictionary<Guid, Session> sessions = [];

    /// <summary>Identifies this server in the cluster.</summary>
    public Guid ServerId { get; } = Guid.NewGuid();

    public IEnumerable<Session> All => sessions.Select(pair => pair.Value);

    public int Count => sessions.Count;

    public Session? Find(Guid id) => sessions.GetValueOrDefault(id);

    public void Add(Session session)
    {
        sessions.TryAdd(session.SessionId, session);
        session.AddressUse.AddConnection();
    }

    /// <summary>
    /// Makes room for a newcomer: ends the connection of the client behind the address who has been idle for longest, and of
    /// more if several newcomers have taken one place at the same moment. False if too few are idle.
    /// </summary>
    public bool TryFreePlace(AddressUse address, int places)
    {
        int surplus = address.Connections - places + 1;
        var idle = All.Where(session => session.AddressUse == address && session.IsIdle)
            .OrderBy(session => session.LastMessageAt)
            .Take(surplus)
            .ToList();
        if (idle.Count < surplus)
            return false;
        idle.ForEach(session => session.Disconnect(ConnectionFailure.ServerFull));
        return true;
    }

    public void Remove(Session session)
    {
        sessions.TryRemove(session.SessionId, out _);
        session.AddressUse.RemoveConnection();
    }
}
