namespace Marchwyn.Server.Cluster;

using System.Collections.Concurrent;

/// <summary>Takes what rooms say to players on another server. When that one falls, its players leave their rooms.</summary>
internal sealed class GateLink
{
    private readonly ConcurrentDictionary<DistantLine, byte> lines = [];
    private readonly ParcelPost post;
    private volatile bool isLost;

    public GateLink(IClusterGate gate, Action<GateLink> lost)
    {
        post = new ParcelPost(
            gate.Deliver,
            _ =>
            {
                isLost = true;
                lost(this);
                foreach (var line in lines.Keys)
                    line.Leave();
            }
        );
    }

    public void Add(DistantLine line)
    {
        lines.TryAdd(line, 0);
        // too late for the farewell above; the room is still busy with letting it in
        if (isLost)
            Task.Run(line.Leave);
    }

    public void Remove(DistantLine line) => lines.TryRemove(line, out _);

    /// <summary>Finds out whether the other server is still there, in case the rooms have nothing to say.</summary>
    public void Probe() => post.Send(Guid.Empty, [], isReliable: false);

    public void Send(Guid session, ReadOnlySpan<byte> message, bool isReliable) =>
        post.Send(session, message, isReliable);
}
