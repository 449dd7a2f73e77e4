namespace Marchwyn.Tests.Load;

using System.Net.Sockets;
using LiteNetLib;

/// <summary>A client's end of the network that tells its socket, so that one thread can wait for thousands of them.</summary>
internal sealed class LoadNetwork(INetEventListener listener) : NetManager(listener)
{
    public Socket Socket => _udpSocketv4;
}
