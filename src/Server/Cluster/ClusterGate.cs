namespace Marchwyn.Server.Cluster;

using Marchwyn.Server.Rooms;

/// <summary>This server as the others see it.</summary>
internal sealed class ClusterGate : IClusterGate
{
    private readonly Lazy<IClusterGate> reference;
    private readonly Sessions sessions;

    public ClusterGate(IGrainFactory grains, Sessions sessions)
    {
        this.sessions = sessions;
        // Orleans must be up before it can be called
        reference = new(() => grains.CreateObjectReference<IClusterGate>(this));
    }

    /// <summary>What other servers call this one by.</summary>
    public IClusterGate Reference => reference.Value;

    public Task Deliver(byte[] parcel)
    {
        Parcel.Unpack(parcel, (session, message, isReliable) => sessions.Find(session)?.Send(message, isReliable));
        return Task.CompletedTask;
    }
}
