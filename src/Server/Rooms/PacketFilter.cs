namespace Marchwyn.Server.Rooms;

using System.Buffers.Binary;
using System.Collections;
using System.Net;
using System.Reflection;
using System.Runtime.CompilerServices;
using LiteNetLib;
using LiteNetLib.Layers;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Signs the packets of all connections, and drops those with which a stranger could act for a client or abuse
/// LiteNetLib. It relies on the library's internals: the tests of the handshake and of hostile clients fail when an
/// update changes them.
/// </summary>
/// <param name="sendChallenge">Challenges an endpoint; the client repeats its request until it gets through.</param>
internal sealed class PacketFilter(AddressLimits limits, Challenges challenges, Action<IPEndPoint> sendChallenge)
    : PacketLayerBase(PacketSigner.Overhead)
{
    private const int AddressChangeSize = 15;
    private const int ForgettingMilliseconds = 500;

    private static readonly FieldInfo UnfinishedMessages = typeof(LiteNetPeer).GetField(
        "_holdedFragments",
        BindingFlags.Instance | BindingFlags.NonPublic
    )!; // a test fails without it

    [ThreadStatic]
    private static PacketSigner? accepted;

    public NetManager? Manager { private get; set; }

    /// <summary>
    /// Accepts a client. The library answers it at once, before the connection can have its <see cref="Session"/>.
    /// </summary>
    public static NetPeer Accept(ConnectionRequest request, PacketSigner signer)
    {
        accepted = signer;
        var peer = request.Accept();
        accepted = null;
        return peer;
    }

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        var kind = Transport.KindOf(data[0]);
        bool isAccepted = endPoint is NetPeer peer
            ? MaySend(peer, kind, data, ref length)
            // nothing can be sent to port 0: each attempt would throw
            : endPoint.Port != 0
                && limits.MayAnswer(endPoint.Address)
                && (kind != PacketKind.PeerNotFound || MayMoveTo(endPoint, data, ref length));
        // the answer to a new client at the address of an earlier one must not be signed for that one
        if (kind == PacketKind.ConnectRequest)
            endPoint = new IPEndPoint(endPoint.Address, endPoint.Port);
        // an empty packet is dropped
        if (!isAccepted)
            length = 0;
    }

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        if (endPoint is NetPeer peer)
            (SignerOf(peer) ?? accepted)?.Sign(data, offset, ref length);
    }

    private static PacketSigner? SignerOf(LiteNetPeer? peer) => (peer?.Tag as Session)?.Signer;

    /// <summary>Whether a packet from the address of a client is his, and worth its work.</summary>
    private bool MaySend(NetPeer peer, PacketKind kind, byte[] data, ref int length) =>
        kind switch
        {
            PacketKind.Unconnected => limits.MayAnswer(peer.Address),
            PacketKind.ConnectRequest => MayConnect(peer, data.AsSpan(0, length)) && limits.MayAnswer(peer.Address),
            _ => peer.Tag is Session session
                // by any other packet, somebody who was thrown out would stay for ever, and nothing would count him
                && (!session.IsClosed || kind == PacketKind.DisconnectConfirmed)
                && session.Signer.TryVerify(data, ref length)
                // he has moved already; verified all the same, so that no thief can repeat the packet from elsewhere
                && kind != PacketKind.PeerNotFound
                && PacketWork.Count(data.AsSpan(0, length)) is { } work
                && session.MayWork(work)
                && FinishesMessages(peer),
        };

    /// <summary>
    /// For the library, a new request from a client's address ends the old connection. Until that has ended or timed
    /// out, the client may only repeat the request that was accepted, because it has not heard the answer.
    /// </summary>
    private static bool MayConnect(NetPeer peer, ReadOnlySpan<byte> request)
    {
        const int TimeOffset = 5;
        // Another thread forgets the ended connection after the timeout. A new one from the same address must not come at
        // that moment: it would be taken for the old one, and stay in the library's list for ever.
        if (peer.ConnectionState != ConnectionState.Connected)
            return peer.TimeSinceLastPacket < Transport.TimeoutMilliseconds - ForgettingMilliseconds;
        return request.Length >= TimeOffset + sizeof(long)
            && BinaryPrimitives.ReadInt64LittleEndian(request[TimeOffset..]) == ConnectTime(peer);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_connectTime")]
    private static extern ref long ConnectTime(LiteNetPeer peer);

    /// <summary>
    /// With a "peer not found" packet a client moves its connection to a new address. It is signed for that
    /// connection, but the client could still forge the address to redirect its room's traffic at a third party.
    /// </summary>
    private bool MayMoveTo(IPEndPoint endPoint, byte[] data, ref int length)
    {
        const int IdOffset = 11;
        if (
            length != AddressChangeSize + PacketSigner.Overhead
            || SignerOf(Manager?.GetPeerById(BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(IdOffset))))
                ?.TryVerify(data, ref length) != true
        )
            return false;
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
