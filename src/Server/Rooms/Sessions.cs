namespace Marchwyn.Server;

using System.Collections.Concurrent;

/// <summary>All clients that are connected to this server.</summary>
internal sealed class Sessions
{
    private readonly ConcurrentDictionary<Guid, Session> sessions = [];

    /// <summary>By this the servers of a cluster tell whose client one is.</summary>
    public Guid Server { get; } = Guid.NewGuid();

    public IEnumerable<Session> All => sessions.Select(pair => pair.Value);

    public int Count => sessions.Count;

    public Session? Find(Guid id) => sessions.GetValueOrDefault(id);

    public void Add(Session session) => sessions.TryAdd(session.Id, session);

    public void Remove(Session session) => sessions.TryRemove(session.Id, out _);
}
