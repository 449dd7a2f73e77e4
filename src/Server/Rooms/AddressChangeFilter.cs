namespace Marchwyn.Server.Rooms;

using System.Net;
using LiteNetLib.Layers;

/// <summary>
/// Guards LiteNetLib's "peer not found" packets, with which a client moves its connection to a new address. The library
/// takes their sender on trust, so a client could redirect its room's traffic at a third party. It also answers its own
/// short form of the packet with the same one, which would bounce between two servers forever.
/// </summary>
/// <param name="sendChallenge">Challenges an endpoint; the client repeats its request until it gets through.</param>
internal sealed class AddressChangeFilter(Challenges challenges, Action<IPEndPoint> sendChallenge)
    : PacketLayerBase(extraPacketSizeForLayer: 0)
{
    // the library keeps its packet format internal; HandshakeTests fail when an update changes it
    private const int PacketTypeMask = 0x1F;
    private const int PeerNotFound = 15;
    private const int AddressChangeSize = 15;

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        if ((data[0] & PacketTypeMask) != PeerNotFound)
            return;
        if (length == AddressChangeSize)
        {
            if (challenges.IsVerified(endPoint))
                return;
            sendChallenge(endPoint);
        }

        // an empty packet is dropped
        length = 0;
    }

    public override void ProcessOutBoundPacket(
        ref IPEndPoint endPoint,
        ref byte[] data,
        ref int offset,
        ref int length
    ) { }
}
