namespace Marchwyn.Tests.Load;

using System.Net.Sockets;
using LiteNetLib;

/// <summary>Exposes a client's socket, so that one thread can poll thousands of them.</summary>
internal sealed class LoadNetManager(INetEventListener listener) : NetManager(listener)
{
    public Socket Socket => _udpSocketv4;
}
