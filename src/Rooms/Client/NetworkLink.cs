/*
 * Starts to look up the server's address in the constructor without waiting, then does the rest
 * from Poll: the first call after the lookup connects, and PollEvents passes queued events to the
 * INetEventListener methods, which inform the listener. Polling must therefore go on for the link
 * to open, deliver messages or report a failure. Close and Dispose both set isClosed, so the
 * listener hears of a closing at most once, and not after Dispose.
 */
namespace Marchwyn.Rooms.Client;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>A connection to a server over UDP. It receives on threads of its own and hands everything over when polled.</summary>
internal sealed class NetworkLink : ILink, INetEventListener
{
    private readonly ILinkListener listener;
    private readonly NetManager manager;
    private readonly Task<IPEndPoint> address;
    private readonly byte[] greeting;
    private readonly NetworkConditions? conditions;
    private PacketRelay? relay;
    private NetPeer? server;
    private bool isClosed;

    public NetworkLink(Region region, Greeting greeting, NetworkConditions? conditions, ILinkListener listener)
    {
        this.listener = listener;
        this.conditions = conditions;
        var writer = new MessageWriter();
        greeting.Write(writer);
        this.greeting = writer.Written.ToArray();
        manager = new NetManager(this) { MaxConnectAttempts = 6 };
        Transport.Configure(manager);
        // Set after Configure, so that this value holds whatever Configure chose.
        manager.AllowPeerAddressChange = false;
        address = ResolveAsync(region);
    }

    public NetworkStatistics Statistics { get; } = new();

    /// <summary>
    /// A name can take seconds to look up, and the game plays on meanwhile. When several servers share it, any of them is
    /// chosen: the next attempt finds another one, should this one have fallen.
    /// </summary>
    public static async Task<IPEndPoint> ResolveAsync(Region region)
    {
        var found = await Dns.GetHostAddressesAsync(region.Host).ConfigureAwait(false);
        // IPv4 addresses are preferred; the others count only when there are none. With two IPv4
        // addresses and one IPv6 address, one of the two is drawn.
        var usual = Array.FindAll(found, candidate => candidate.AddressFamily == AddressFamily.InterNetwork);
        return new IPEndPoint(Random.Shared.GetItems(usual.Length > 0 ? usual : found, 1)[0], region.Port);
    }

    public void Poll()
    {
        // A failed lookup also counts as completed, so it reaches Connect, which reports it as
        // Unreachable.
        if (server is null && !isClosed && address.IsCompleted)
            Connect();
        manager.PollEvents();
        var counted = manager.Statistics;
        (Statistics.PacketsOut, Statistics.PacketsIn) = (counted.PacketsSent, counted.PacketsReceived);
        (Statistics.BytesOut, Statistics.BytesIn) = (counted.BytesSent, counted.BytesReceived);
    }

    public void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        Statistics.MessagesOut++;
        server?.Send(message, isReliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);
    }

    public void Flush() => manager.TriggerUpdate();

    public void Dispose()
    {
        // Set first, so that a disconnect raised by the stop isn't reported to the listener.
        isClosed = true;
        manager.Stop(sendDisconnectMessages: true);
        relay?.Dispose();
    }

    private void Connect()
    {
        if (!address.IsCompletedSuccessfully || !manager.Start())
        {
            Close(ConnectionFailure.Unreachable);
            return;
        }
        // With conditions given, the client talks to the local relay, which passes packets on to
        // the resolved address.
        if (conditions is not null)
            relay = new PacketRelay(conditions, address.Result);
        server = manager.Connect(relay?.Address ?? address.Result, greeting);
    }

    private void Close(ConnectionFailure cause)
    {
        if (isClosed)
            return;
        isClosed = true;
        listener.Closed(cause);
    }

    void INetEventListener.OnPeerConnected(NetPeer peer) => listener.Opened();

    /// <summary>
    /// A single extra byte is taken as the cause and wins over the library's reason; with no byte
    /// or several, the reason decides.
    /// </summary>
    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo info) =>
        Close(
            info.AdditionalData.AvailableBytes == 1
                ? (ConnectionFailure)info.AdditionalData.GetByte()
                : info.Reason switch
                {
                    DisconnectReason.Timeout => ConnectionFailure.TimedOut,
                    DisconnectReason.RemoteConnectionClose => ConnectionFailure.ServerClosed,
                    _ => ConnectionFailure.Unreachable,
                }
        );

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channel, DeliveryMethod method)
    {
        Statistics.MessagesIn++;
        // The span lies in the reader's buffer, which Recycle gives back for reuse, so the
        // listener must finish with it before Received returns.
        if (!isClosed)
            listener.Received(reader.RawData.AsSpan(reader.Position, reader.AvailableBytes));
        reader.Recycle();
    }

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) =>
        Statistics.MeasureRoundTrip(peer.RoundTripTime);

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) { }

    void INetEventListener.OnNetworkReceiveUnconnected(
        IPEndPoint endPoint,
        NetPacketReader reader,
        UnconnectedMessageType type
    ) { }

    /// <summary>
    /// This end connects out and accepts no incoming connections.
    /// </summary>
    void INetEventListener.OnConnectionRequest(ConnectionRequest request) => request.Reject();
}
