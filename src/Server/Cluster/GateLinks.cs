namespace Marchwyn.Server.Cluster;

using System.Collections.Concurrent;

/// <summary>The connections from this server's rooms to other servers with players in them.</summary>
internal sealed class GateLinks
{
    private readonly ConcurrentDictionary<Guid, GateLink> links = [];

    public void Probe()
    {
        foreach (var link in links.Values)
            link.Probe();
    }

    public GateLink Get(Guid server, IClusterGate gate) =>
        links.GetOrAdd(server, _ => new GateLink(gate, link => links.TryRemove(new(server, link))));
}
