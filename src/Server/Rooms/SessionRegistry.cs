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
    /// Ends the connection of the client behind the address who has been idle for longest. False if all are in rooms.
    /// </summary>
    public bool TryFreePlace(AddressUse address)
    {
        var idle = All.Where(session => session.AddressUse == address && session.IsIdle)
            .MinBy(session => session.LastMessageAt);
        idle?.Disconnect(ConnectionFailure.ServerFull);
        return idle != null;
    }

    public void Remove(Session session)
    {
        sessions.TryRemove(session.SessionId, out _);
        session.AddressUse.RemoveConnection();
    }
}
