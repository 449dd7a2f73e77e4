namespace Marchwyn.Tests.Load;

using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Layers;

/// <summary>Exposes a client's socket, so that one thread can poll thousands of them.</summary>
internal sealed class LoadNetManager(INetEventListener listener, PacketLayerBase packetLayer)
    : NetManager(listener, packetLayer)
{
    public Socket Socket => _udpSocketv4;
}
