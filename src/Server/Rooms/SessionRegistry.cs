namespace Marchwyn.Server.Rooms;

using System.Collections.Concurrent;
using System.Net;

/// <summary>All clients that are connected to this server.</summary>
internal sealed class SessionRegistry
{
    private readonly ConcurrentDictionary<Guid, Session> sessions = [];
    private readonly ConcurrentDictionary<IPAddress, int> countsByAddress = [];

    /// <summary>Identifies this server in the cluster.</summary>
    public Guid ServerId { get; } = Guid.NewGuid();

    public IEnumerable<Session> All => sessions.Select(pair => pair.Value);

    public int Count => sessions.Count;

    public Session? Find(Guid id) => sessions.GetValueOrDefault(id);

    public int CountFrom(IPAddress address) =>
        IPAddress.IsLoopback(address) ? 0 : countsByAddress.GetValueOrDefault(LimitedAddress.Of(address));

    public void Add(Session session)
    {
        sessions.TryAdd(session.SessionId, session);
        countsByAddress.AddOrUpdate(LimitedAddress.Of(session.Address), 1, (_, count) => count + 1);
    }

    public void Remove(Session session)
    {
        sessions.TryRemove(session.SessionId, out _);
        var address = LimitedAddress.Of(session.Address);
        // removes the entry only if it is still 0: a client may have connected in between
        if (countsByAddress.AddOrUpdate(address, 0, (_, count) => count - 1) == 0)
            countsByAddress.TryRemove(new(address, 0));
    }
}
