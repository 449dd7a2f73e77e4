namespace Marchwyn.Server.Cluster;

using System.Collections.Concurrent;

/// <summary>The links from this server's rooms to the other servers that have players in them.</summary>
internal sealed class GatewayLinks
{
    private readonly ConcurrentDictionary<Guid, GatewayLink> links = [];

    public void SendHeartbeats()
    {
        foreach (var link in links.Values)
            link.SendHeartbeat();
    }

    public GatewayLink Get(Guid server, IClusterGateway gateway) =>
        links.GetOrAdd(server, _ => new GatewayLink(gateway, link => links.TryRemove(new(server, link))));
}
