namespace Marchwyn.Server.Cluster;

using Marchwyn.Server.Rooms;

/// <summary>Delivers messages from rooms on other servers to this server's clients.</summary>
internal sealed class ClusterGateway : IClusterGateway
{
    private readonly Lazy<IClusterGateway> reference;
    private readonly SessionRegistry sessions;

    public ClusterGateway(IGrainFactory grains, SessionRegistry sessions)
    {
        this.sessions = sessions;
        // the reference can only be created once Orleans is running
        reference = new(() => grains.CreateObjectReference<IClusterGateway>(this));
    }

    /// <summary>The Orleans reference through which other servers call this gateway.</summary>
    public IClusterGateway Reference => reference.Value;

    public Task Deliver(byte[] batch)
    {
        MessageBatch.ForEach(
            batch,
            (session, message, isReliable) => sessions.Find(session)?.Send(message, isReliable)
        );
        return Task.CompletedTask;
    }
}
