namespace Marchwyn.Server.Rooms;

using System.Collections.Concurrent;
using System.Net;

/// <summary>All clients that are connected to this server.</summary>
internal sealed class SessionRegistry
{
    private readonly ConcurrentDictionary<Guid, Session> sessions = [];
    private readonly AddressCounts counts = new();

    /// <summary>Identifies this server in the cluster.</summary>
    public Guid ServerId { get; } = Guid.NewGuid();

    public IEnumerable<Session> All => sessions.Select(pair => pair.Value);

    public int Count => sessions.Count;

    public Session? Find(Guid id) => sessions.GetValueOrDefault(id);

    public int CountFrom(IPAddress address) => IPAddress.IsLoopback(address) ? 0 : counts[address];

    public void Add(Session session)
    {
        sessions.TryAdd(session.SessionId, session);
        counts.Add(session.Address);
    }

    public void Remove(Session session)
    {
        sessions.TryRemove(session.SessionId, out _);
        counts.Remove(session.Address);
    }
}
