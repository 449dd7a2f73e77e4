namespace Marchwyn.Network;

using Marchwyn.Rooms.Client;

/// <summary>A component that is notified, on every client, when its object has been created over the network.</summary>
public interface INetworkCreated
{
    /// <summary>
    /// Runs after the created and enabled hooks, before started. The values are in the object's network view.
    /// </summary>
    void OnNetworkInstantiate(MessageInfo info);
}
