namespace Marchwyn.Tests.Load;

using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using LiteNetLib;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// A simulated player: it enters its room, streams its army twice a second and sends a call to all once a second. It
/// has no thread of its own, and only counts what it receives.
/// </summary>
internal sealed class LoadClient : INetEventListener
{
    private const double StreamInterval = 0.5;
    private const double CallInterval = 1;

    private readonly ClientPacketLayer packetLayer = new();
    private readonly LoadNetManager network;
    private readonly MessageWriter writer = new();
    private readonly MessageWriter values = new();
    private readonly byte[] secret = UserSecret.Create();
    private readonly ConnectRequest request;
    private readonly LoadStatistics statistics;
    private readonly int room;
    private readonly int matchSeconds;
    private NetPeer? server;
    private int army;
    private int match;
    private double nextStream;
    private double nextCall;
    private double lastUpdate;

    public LoadClient(int room, int matchSeconds, LoadStatistics statistics)
    {
        this.room = room;
        this.matchSeconds = matchSeconds;
        this.statistics = statistics;
        request = ConnectRequest.Create("load", "1", 0, secret);
        network = new LoadNetManager(this, packetLayer);
        Transport.Configure(network);
        network.EnableStatistics = false;
        network.IPv6Enabled = false;
        network.AutoRecycle = true;
        network.MaxPacketPerManualReceive = 32;
        network.StartInManualMode(IPAddress.Loopback, IPAddress.IPv6Loopback, 0);
    }

    public Socket Socket => network.Socket;

    public bool IsInRoom => army != 0;

    public string? Error { get; private set; }

    public void Connect(int port)
    {
        lastUpdate = LoadStatistics.Now;
        network.Connect(new IPEndPoint(IPAddress.Loopback, port), request.ToBytes());
    }

    public void Receive() => network.PollEvents();

    public void Update(double now)
    {
        if (server != null && IsInRoom)
            Play(now);
        network.ManualUpdate((float)(now - lastUpdate) * 1000);
        lastUpdate = now;
    }

    public void Stop() => network.Stop();

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        server = peer;
        Join();
    }

    private void Join()
    {
        match = MatchAt(LoadStatistics.Now);
        writer.Start(ClientMessage.JoinRoom);
        writer.Name($"load {room} match {match}");
        writer.Bool(true);
        new RoomOptions { Properties = new() { ["MatchMakingTier"] = 1 } }.Write(writer);
        new PlayerInfo("Load", new() { ["level"] = 7 }).Write(writer);
        Send(DeliveryMethod.ReliableOrdered);
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo disconnectInfo)
    {
        var data = disconnectInfo.AdditionalData.IsNull ? [] : disconnectInfo.AdditionalData.GetRemainingBytesSpan();
        if (packetLayer.Answer(request, data, secret) is { } answer)
            network.Connect(new IPEndPoint(peer.Address, peer.Port), answer);
        else
            Error = $"{disconnectInfo.Reason}{(data is [var failure] ? $", {(ConnectionFailure)failure}" : "")}";
    }

    void INetEventListener.OnNetworkReceive(
        NetPeer peer,
        NetPacketReader reader,
        byte channelNumber,
        DeliveryMethod deliveryMethod
    )
    {
        var message = reader.GetRemainingBytesSpan();
        switch ((ServerMessage)message[0])
        {
            case ServerMessage.Called:
                statistics.ReceivedCalls++;
                statistics.RecordLatency(BinaryPrimitives.ReadDoubleLittleEndian(message[^8..]));
                break;
            case ServerMessage.Streamed:
                statistics.ReceivedStreams++;
                statistics.RecordLatency(BinaryPrimitives.ReadDoubleLittleEndian(message[^8..]));
                break;
            case ServerMessage.Joined:
                var snapshot = new MessageReader(message[1..]);
                CreateArmy(RoomSnapshot.Read(ref snapshot).Actor);
                break;
            case ServerMessage.Left:
                Join();
                break;
            case ServerMessage.JoinFailed:
                Error = $"join failed, {(JoinFailure)message[1]}";
                break;
        }
    }

    private void CreateArmy(int actor)
    {
        army = ObjectIds.FirstOf(actor);
        writer.Start(ClientMessage.CreateObject);
        new ObjectRecord(0, army, actor, 0, "SwarmGroup", Vector3.Zero, Quaternion.Identity, []).Write(writer);
        Send(DeliveryMethod.ReliableOrdered);
        // the players of a room send at different times
        double now = LoadStatistics.Now;
        nextStream = now + (Random.Shared.NextDouble() * StreamInterval);
        nextCall = now + (Random.Shared.NextDouble() * CallInterval);
    }

    /// <summary>Staggers the rooms, so that their matches do not all end at once.</summary>
    private int MatchAt(double now) => (int)((now + room) / matchSeconds);

    private void Play(double now)
    {
        if (MatchAt(now) != match)
        {
            army = 0;
            writer.Start(ClientMessage.LeaveRoom);
            Send(DeliveryMethod.ReliableOrdered);
            return;
        }

        if (now >= nextStream)
        {
            nextStream += StreamInterval;
            SendStream();
        }

        if (now >= nextCall)
        {
            nextCall += CallInterval;
            SendCall();
        }
    }

    private void SendStream()
    {
        writer.Start(ClientMessage.Stream);
        writer.Int(0);
        writer.Int(army);
        values.Clear();
        values.Values([new Vector3(12, 0, -7), 90f, 120, LoadStatistics.Now]);
        writer.UShort(values.Length);
        writer.Raw(values.Written);
        Send(DeliveryMethod.Unreliable);
        statistics.SentStreams++;
    }

    private void SendCall()
    {
        writer.Start(ClientMessage.Call);
        new CallRoute(CallTarget.All, 0, false).Write(writer);
        new RemoteCall(0, army, "RequestOnMoveSwarm", [army, new Vector2(3, 4), 1.5f, LoadStatistics.Now]).Write(
            writer
        );
        Send(DeliveryMethod.ReliableOrdered);
        statistics.SentCalls++;
    }

    private void Send(DeliveryMethod method) => server!.Send(writer.Written, 0, method); // only called while connected

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError socketError) =>
        Error = socketError.ToString();

    void INetEventListener.OnNetworkReceiveUnconnected(
        IPEndPoint remoteEndPoint,
        NetPacketReader reader,
        UnconnectedMessageType messageType
    ) { }

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request) => request.RejectForce();
}
