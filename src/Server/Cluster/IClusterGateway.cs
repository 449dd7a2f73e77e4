namespace Marchwyn.Server.Cluster;

/// <summary>The interface through which rooms on other servers reach this server's clients.</summary>
internal interface IClusterGateway : IGrainObserver
{
    Task Deliver(byte[] batch);
}
