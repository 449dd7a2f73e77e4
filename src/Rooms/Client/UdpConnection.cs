/*
 * Connects to one server through LiteNetLib and reports to a listener when the connection opens,
 * receives a message or closes. The constructor only starts the address lookup; Poll connects once
 * that has ended and then runs the library's events on the caller's thread. The server can reject
 * a request with a challenge, which is answered by a new request until it accepts or the attempts
 * run out. Once closed, an instance does not connect again, and Dispose is still needed to stop
 * the manager.
 */
namespace Marchwyn.Rooms.Client;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>A UDP connection to a server. It receives on its own threads and delivers when polled.</summary>
internal sealed class UdpConnection : IServerConnection, INetEventListener
{
    /// <summary>A challenge can expire while the game is too busy to poll; the server then sends another.</summary>
    private const int MaxChallenges = 3;

    private readonly IConnectionListener listener;
    /// <summary>
    /// The manager and the challenge handling share this instance: it processes the packets and
    /// also computes the answers.
    /// </summary>
    private readonly ClientPacketLayer packetLayer = new();
    private readonly NetManager manager;
    private readonly Task<IPEndPoint> address;
    private readonly ConnectRequest request;
    private readonly byte[] secret;
    private readonly NetworkConditions? conditions;
    private PacketRelay? relay;
    /// <summary>
    /// Null until Connect has sent the first request; each answered challenge replaces it.
    /// </summary>
    private NetPeer? server;
    private int challengeCount;
    /// <summary>
    /// Set by the first failure or by Dispose. From then on no message or closure is reported to
    /// the listener.
    /// </summary>
    private bool isClosed;

    public UdpConnection(
        Region region,
        ConnectRequest request,
        byte[] secret,
        NetworkConditions? conditions,
        IConnectionListener listener
    )
    {
        this.listener = listener;
        this.conditions = conditions;
        this.request = request;
        this.secret = secret;
        manager = new NetManager(this, packetLayer) { MaxConnectAttempts = 6 };
        Transport.Configure(manager);
        manager.AllowPeerAddressChange = false;
        // The task is not awaited: Poll checks it in each call, and a failed lookup stays in the
        // task until Connect reports it as Unreachable.
        address = ResolveAsync(region);
    }

    public NetworkStatistics Statistics { get; } = new();

    /// <summary>
    /// Result does not block here, because the callers run only after Connect has seen the lookup
    /// succeed.
    /// </summary>
    private IPEndPoint ServerAddress => relay?.Address ?? address.Result;

    /// <summary>
    /// Resolves the host asynchronously, because that can take seconds. Of several addresses one is chosen at random,
    /// so that a later attempt can avoid a failed server.
    /// </summary>
    public static async Task<IPEndPoint> ResolveAsync(Region region)
    {
        var found = await Dns.GetHostAddressesAsync(region.Host).ConfigureAwait(false);
        var ipv4 = Array.FindAll(found, candidate => candidate.AddressFamily == AddressFamily.InterNetwork);
        // IPv4 addresses are preferred: with two of them and one IPv6 address, the choice is
        // between the two. IPv6 is used only when there is no IPv4 address.
        return new IPEndPoint(Random.Shared.GetItems(ipv4.Length > 0 ? ipv4 : found, 1)[0], region.Port);
    }

    public void Poll()
    {
        // IsCompleted is also true for a failed lookup, so that Connect can report it. Connect
        // then sets isClosed, which prevents another attempt in the next Poll.
        if (server is null && !isClosed && address.IsCompleted)
            Connect();
        manager.PollEvents();
        var counters = manager.Statistics;
        (Statistics.PacketsOut, Statistics.PacketsIn) = (counters.PacketsSent, counters.PacketsReceived);
        (Statistics.BytesOut, Statistics.BytesIn) = (counters.BytesSent, counters.BytesReceived);
    }

    public void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        Statistics.MessagesOut++;
        // Before Connect there is no peer, and the message is dropped, though it is counted above.
        // Reliable messages arrive in order; unreliable ones can be lost or overtaken.
        server?.Send(message, isReliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);
    }

    /// <summary>
    /// Wakes the library's update thread, which sends the queued packets without waiting for its
    /// next interval.
    /// </summary>
    public void Flush() => manager.TriggerUpdate();

    public void Dispose()
    {
        // Set first, so that events caused by the stop are not reported. The manager stops before
        // the relay because its disconnect messages go to the relay's address if there is one.
        isClosed = true;
        manager.Stop(sendDisconnectMessages: true);
        relay?.Dispose();
    }

    private void Connect()
    {
        // The socket is opened only when the lookup has succeeded; either failure is reported as
        // Unreachable.
        if (!address.IsCompletedSuccessfully || !manager.Start())
        {
            Close(ConnectionFailure.Unreachable);
            return;
        }
        // The relay must exist before the request is sent, because ServerAddress switches to it.
        if (conditions is not null)
            relay = new PacketRelay(conditions, address.Result);
        SendRequest(request.ToBytes());
    }

    private void SendRequest(byte[] next) => server = manager.Connect(ServerAddress, next);

    /// <summary>
    /// The first cause wins, so the listener gets OnClosed at most once, and not after Dispose.
    /// </summary>
    private void Close(ConnectionFailure cause)
    {
        if (isClosed)
            return;
        isClosed = true;
        listener.OnClosed(cause);
    }

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        Transport.Configure(peer);
        listener.OnOpened();
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        var data = info.AdditionalData.IsNull ? [] : info.AdditionalData.GetRemainingBytesSpan();
        // The count rises only for rejections of an open connection and is never reset: the first
        // three may be answered, the fourth closes the connection.
        bool mayAnswer =
            info.Reason == DisconnectReason.ConnectionRejected && !isClosed && ++challengeCount <= MaxChallenges;
        // Without an answer the connection closes. Exactly one byte of data is taken as the
        // server's cause; with none or several, the cause follows from the library's reason, so a
        // rejection without data becomes Unreachable.
        if (mayAnswer && packetLayer.Answer(request, data, secret) is { } answer)
            SendRequest(answer);
        else
            Close(data is [var cause] ? (ConnectionFailure)cause : ToFailure(info.Reason));
    }

    private static ConnectionFailure ToFailure(DisconnectReason reason) =>
        reason switch
        {
            DisconnectReason.Timeout => ConnectionFailure.TimedOut,
            DisconnectReason.RemoteConnectionClose => ConnectionFailure.ServerClosed,
            _ => ConnectionFailure.Unreachable,
        };

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channel, DeliveryMethod method)
    {
        Statistics.MessagesIn++;
        // The span covers the unread part of the packet's own buffer and is valid only until
        // Recycle, so a listener that keeps the message must copy it.
        if (!isClosed)
            listener.OnReceived(reader.RawData.AsSpan(reader.Position, reader.AvailableBytes));
        reader.Recycle();
    }

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency)
    {
        Transport.AdjustResendDelay(peer, latency);
        Statistics.MeasureRoundTrip(peer.RoundTripTime);
    }

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) { }

    /// <summary>
    /// The bytes after the type are echoed unchanged to the server's address, or the relay's when
    /// one is used. Packets from other addresses get no reply.
    /// </summary>
    void INetEventListener.OnNetworkReceiveUnconnected(
        IPEndPoint endPoint,
        NetPacketReader reader,
        UnconnectedMessageType type
    )
    {
        // our address has changed, and the server checks the new one before it moves the connection there
        if (
            endPoint.Equals(ServerAddress)
            && reader.GetRemainingBytesSpan() is [(byte)UnconnectedMessage.AddressChallenge, .. var challenge]
        )
            manager.SendUnconnectedMessage([(byte)UnconnectedMessage.AddressResponse, .. challenge], endPoint);
        reader.Recycle();
    }

    /// <summary>
    /// This side only opens connections, so incoming requests are refused.
    /// </summary>
    void INetEventListener.OnConnectionRequest(ConnectionRequest incoming) => incoming.RejectForce();
}
