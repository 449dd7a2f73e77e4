namespace Marchwyn.Server.Cluster;

using System.Collections.Concurrent;

/// <summary>
/// Sends room messages to players on one other server. When that server fails, its players leave their rooms.
/// </summary>
internal sealed class GatewayLink
{
    private readonly ConcurrentDictionary<RemoteConnection, byte> connections = [];
    private readonly MessageBatcher batcher;
    private volatile bool isLost;

    public GatewayLink(IClusterGateway gateway, Action<GatewayLink> onLost)
    {
        batcher = new MessageBatcher(
            gateway.Deliver,
            () =>
            {
                isLost = true;
                onLost(this);
                foreach (var connection in connections.Keys)
                    connection.Leave();
            }
        );
    }

    public void Add(RemoteConnection connection)
    {
        connections.TryAdd(connection, 0);
        // added after the link was lost; it leaves on another thread, because the room is still adding it
        if (isLost)
            Task.Run(connection.Leave);
    }

    public void Remove(RemoteConnection connection) => connections.TryRemove(connection, out _);

    /// <summary>Detects a failed server even while the rooms send nothing.</summary>
    public void SendHeartbeat() => batcher.Send(Guid.Empty, [], isReliable: false);

    public void Send(Guid session, ReadOnlySpan<byte> message, bool isReliable) =>
        batcher.Send(session, message, isReliable);
}
