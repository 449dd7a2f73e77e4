namespace Marchwyn.Server.Cluster;

using System.Collections.Concurrent;
using Marchwyn.Server.Rooms;

/// <summary>
/// Sends room messages to players on one other server. When that server fails, its players leave their rooms.
/// </summary>
internal sealed class GatewayLink
{
    /// <summary>
    /// For all players together; <see cref="SendBacklog"/> bounds what waits for each. At 16 KB/s, 800 of them need as much
    /// until a server that hangs counts as lost.
    /// </summary>
    private const int MaxPendingBytes = 128 * 1024 * 1024;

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
            },
            MaxPendingBytes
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

    /// <summary>Returns the number of the batch that the message goes into.</summary>
    public int Send(Guid session, ReadOnlySpan<byte> message, bool isReliable) =>
        batcher.Send(session, message, isReliable);
}
