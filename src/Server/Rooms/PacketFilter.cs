namespace Marchwyn.Server.Rooms;

using System.Collections;
using System.Net;
using System.Reflection;
using LiteNetLib;
using LiteNetLib.Layers;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Drops the packets with which a stranger could abuse LiteNetLib. It relies on the library's internals: the tests of
/// the handshake and of hostile clients fail when an update changes them.
/// </summary>
/// <param name="sendChallenge">Challenges an endpoint; the client repeats its request until it gets through.</param>
internal sealed class PacketFilter(Challenges challenges, Action<IPEndPoint> sendChallenge)
    : PacketLayerBase(extraPacketSizeForLayer: 0)
{
    private const int PacketTypeMask = 0x1F;
    private const int PeerNotFound = 15;
    private const int AddressChangeSize = 15;

    private static readonly FieldInfo UnfinishedMessages = typeof(LiteNetPeer).GetField(
        "_holdedFragments",
        BindingFlags.Instance | BindingFlags.NonPublic
    )!; // a test fails without it

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        bool isAccepted =
            (data[0] & PacketTypeMask) == PeerNotFound
                ? length == AddressChangeSize && MayMoveTo(endPoint)
                : endPoint is not NetPeer peer || FinishesMessages(peer);
        // an empty packet is dropped
        if (!isAccepted)
            length = 0;
    }

    public override void ProcessOutBoundPacket(
        ref IPEndPoint endPoint,
        ref byte[] data,
        ref int offset,
        ref int length
    ) { }

    /// <summary>
    /// With a "peer not found" packet a client moves its connection to a new address. The library takes its sender on
    /// trust, so a client could redirect its room's traffic at a third party. It also answers its own short form of the
    /// packet with the same one, which would bounce between two servers forever.
    /// </summary>
    private bool MayMoveTo(IPEndPoint endPoint)
    {
        bool isVerified = challenges.IsVerified(endPoint);
        if (!isVerified)
            sendChallenge(endPoint);
        return isVerified;
    }

    /// <summary>
    /// The library collects the parts of long messages for as long as the connection lasts. Messages come in order, so
    /// an honest client has only one that is unfinished.
    /// </summary>
    private static bool FinishesMessages(NetPeer peer)
    {
        bool isHonest = UnfinishedMessages.GetValue(peer) is ICollection { Count: <= 1 };
        if (!isHonest)
            (peer.Tag as Session)?.Disconnect(ConnectionFailure.Misbehaved);
        return isHonest;
    }
}
