namespace Marchwyn.Server.Cluster;

using System.Collections.Concurrent;
using Marchwyn.Server.Rooms;

/// <summary>The links from this server's rooms to the other servers that have players in them.</summary>
internal sealed class GatewayLinks(AddressLimits limits, SendBacklog backlog)
{
    private readonly ConcurrentDictionary<Guid, GatewayLink> links = [];

    public void SendHeartbeats()
    {
        foreach (var link in links.Values)
            link.SendHeartbeat();
    }

    /// <summary>The connection of another server's client to a room here.</summary>
    public RemoteConnection Connect(EnterRequest request)
    {
        var link = links.GetOrAdd(
            request.ServerId,
            server => new GatewayLink(request.Gateway, link => links.TryRemove(new(server, link)))
        );
        return new(link, request.SessionId, request.Address, limits.For(request.Address), backlog);
    }
}
