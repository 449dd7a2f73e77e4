namespace Marchwyn.Network;

using Marchwyn.Rooms.Client;

/// <summary>
/// A component that synchronises its copies: twice a second the owner writes a few values, the others read them.
/// </summary>
public interface INetworkStreamed
{
    void OnNetworkSerializeView(NetworkStream stream, MessageInfo info);
}
