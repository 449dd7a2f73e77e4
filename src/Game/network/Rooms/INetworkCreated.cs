namespace Marchwyn.Network;

using Marchwyn.Rooms.Client;

/// <summary>A component that wants to know when its object was created over the network, on every client.</summary>
public interface INetworkCreated
{
    /// <summary>Runs after the created and enabled hooks, before started. The values are in the object's network view.</summary>
    void OnNetworkInstantiate(MessageInfo info);
}
