namespace Marchwyn.Server.Rooms;

using System.Collections.Concurrent;
using System.Net;

/// <summary>All clients that are connected to this server.</summary>
internal sealed class Sessions
{
    private readonly ConcurrentDictionary<Guid, Session> sessions = [];
    private readonly ConcurrentDictionary<IPAddress, int> addresses = [];

    /// <summary>By this the servers of a cluster tell whose client one is.</summary>
    public Guid Server { get; } = Guid.NewGuid();

    public IEnumerable<Session> All => sessions.Select(pair => pair.Value);

    public int Count => sessions.Count;

    public Session? Find(Guid id) => sessions.GetValueOrDefault(id);

    public int CountFrom(IPAddress address) => IPAddress.IsLoopback(address) ? 0 : addresses.GetValueOrDefault(address);

    public void Add(Session session)
    {
        sessions.TryAdd(session.SessionId, session);
        addresses.AddOrUpdate(session.Address, 1, (_, count) => count + 1);
    }

    public void Remove(Session session)
    {
        sessions.TryRemove(session.SessionId, out _);
        // nobody is left there, unless somebody came just now
        if (addresses.AddOrUpdate(session.Address, 0, (_, count) => count - 1) == 0)
            addresses.TryRemove(new(session.Address, 0));
    }
}
