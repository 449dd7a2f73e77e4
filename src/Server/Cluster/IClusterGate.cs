namespace Marchwyn.Server.Cluster;

/// <summary>Where rooms of other servers reach the clients of this one.</summary>
internal interface IClusterGate : IGrainObserver
{
    Task Deliver(byte[] parcel);
}
