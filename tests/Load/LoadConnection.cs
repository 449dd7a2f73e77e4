/*
 * Wraps a LiteNetLib client in manual mode for simulated players. The owner calls Connect once,
 * then Receive to take in packets and Update to let the subclass play and the network advance; the
 * listener callbacks run inside those calls. A refused connection may carry data that the packet
 * layer can answer, in which case the client connects again, and otherwise the reason ends up in
 * Error. Subclasses write a message into Writer and pass it on with Send.
 */
namespace Marchwyn.Tests.Load;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>A simulated client's connection. It has no thread of its own, so that one can drive thousands.</summary>
internal abstract class LoadConnection : INetEventListener
{
    private readonly ClientPacketLayer packetLayer;
    private readonly LoadNetManager network;
    /// <summary>
    /// Goes into the request and is needed again to answer a refusal, so both must use this one
    /// array.
    /// </summary>
    private readonly byte[] secret = UserSecret.Create();
    private readonly ConnectRequest request;
    private NetPeer? server;
    private double lastUpdate;

    protected LoadConnection(ClientPacketLayer packetLayer)
    {
        this.packetLayer = packetLayer;
        request = ConnectRequest.Create("load", "1", 0, secret);
        network = new LoadNetManager(this, packetLayer);
        Transport.Configure(network);
        network.EnableStatistics = false;
        network.IPv6Enabled = false;
        // The library takes the reader back once the receive callback returns, so HandleMessage
        // must finish with its bytes before then.
        network.AutoRecycle = true;
        // Limits what one Receive takes in, so a busy client does not hold up the others on the
        // same thread. Further packets wait in the socket for the next call.
        network.MaxPacketPerManualReceive = 32;
        // Port 0 lets the system choose a free one, so many clients can run side by side.
        network.StartInManualMode(IPAddress.Loopback, IPAddress.IPv6Loopback, 0);
    }

    public Socket Socket => network.Socket;

    public string? Error { get; protected set; }

    /// <summary>
    /// Kept for the second attempt after a refusal; the port is 0 until Connect sets the real one.
    /// </summary>
    protected IPEndPoint Server { get; private set; } = new(IPAddress.Loopback, 0);

    /// <summary>
    /// One buffer serves all messages, so each has to be sent before the next is started.
    /// </summary>
    protected MessageWriter Writer { get; } = new();

    public void Connect(int port)
    {
        // Without this, the first Update would report all the time since zero as elapsed.
        lastUpdate = LoadStatistics.Now;
        Server = new IPEndPoint(IPAddress.Loopback, port);
        network.Connect(Server, request.ToBytes());
    }

    public void Receive() => network.PollEvents();

    public void Update(double now)
    {
        // Play comes before the network update, so what it queues can leave with that update.
        if (server != null)
            Play(now);
        // Runs before the connection stands too, as the handshake depends on it. Times are in
        // seconds and the library wants milliseconds: 10.00 to 10.01 gives 10.
        network.ManualUpdate((float)(now - lastUpdate) * 1000);
        lastUpdate = now;
    }

    public void Stop() => network.Stop();

    /// <summary>The client is in the lobby for the first time.</summary>
    protected abstract void HandleConnected();

    protected abstract void HandleMessage(ReadOnlySpan<byte> message);

    /// <summary>Called a hundred times a second while the client is connected.</summary>
    protected abstract void Play(double now);

    /// <summary>Sends what has been written.</summary>
    protected void Send(DeliveryMethod method) => server!.Send(Writer.Written, 0, method); // only called while connected

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        server = peer;
        HandleConnected();
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo disconnectInfo)
    {
        var data = disconnectInfo.AdditionalData.IsNull ? [] : disconnectInfo.AdditionalData.GetRemainingBytesSpan();
        // An answer means that the refusal was a step of the handshake, so the client tries again
        // with it. Without one the refusal is final, and a single byte of data is shown as the
        // ConnectionFailure it stands for.
        if (packetLayer.Answer(request, data, secret) is { } answer)
            network.Connect(Server, answer);
        else
            Error = $"{disconnectInfo.Reason}{(data is [var failure] ? $", {(ConnectionFailure)failure}" : "")}";
    }

    void INetEventListener.OnNetworkReceive(
        NetPeer peer,
        NetPacketReader reader,
        byte channelNumber,
        DeliveryMethod deliveryMethod
    ) => HandleMessage(reader.GetRemainingBytesSpan());

    /// <summary>
    /// Only notes the error; the connection itself is left as it is.
    /// </summary>
    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError socketError) =>
        Error = socketError.ToString();

    void INetEventListener.OnNetworkReceiveUnconnected(
        IPEndPoint remoteEndPoint,
        NetPacketReader reader,
        UnconnectedMessageType messageType
    ) { }

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    /// <summary>
    /// A simulated client accepts no connections of its own.
    /// </summary>
    void INetEventListener.OnConnectionRequest(ConnectionRequest request) => request.RejectForce();
}
