namespace Marchwyn.Tests.Server;

using System.Net;
using LiteNetLib;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>A client that can send arbitrary bytes.</summary>
internal sealed class RawClient : IDisposable
{
    private readonly EventBasedNetListener events = new();
    private readonly HostilePacketLayer packetLayer = new();
    private readonly NetManager network;
    private readonly MessageWriter writer = new();
    private NetPeer? server;

    /// <param name="publicKey">The key that the client claims to own; its real one by default.</param>
    /// <param name="firstRequest">Sent in place of the request for a challenge.</param>
    public RawClient(int port, byte[]? publicKey = null, byte[]? firstRequest = null)
    {
        var address = new IPEndPoint(IPAddress.Loopback, port);
        byte[] secret = UserSecret.Create();
        var request = ConnectRequest.Create("", "", 0, secret);
        request = request with { PublicKey = publicKey ?? request.PublicKey };
        network = new NetManager(events, packetLayer) { AutoRecycle = true, IPv6Enabled = false };
        Transport.Configure(network);
        events.PeerConnectedEvent += peer => server = peer;
        events.PeerDisconnectedEvent += (_, info) =>
        {
            var data = info.AdditionalData.GetRemainingBytesSpan();
            if (packetLayer.Answer(request, data, secret) is { } answer)
                network.Connect(address, answer);
            else
                DisconnectCause = (ConnectionFailure)(data.IsEmpty ? 0 : data[0]);
        };
        events.NetworkReceiveEvent += (_, reader, _, _) => Receive(reader.GetRemainingBytesSpan());
        network.Start();
        network.Connect(address, firstRequest ?? request.ToBytes());
    }

    public int Actor { get; private set; }

    public bool IsConnected => server != null;

    /// <summary>Why the server ended the connection; none while it lasts.</summary>
    public ConnectionFailure? DisconnectCause { get; private set; }

    /// <summary>Messages that need several packets are never finished.</summary>
    public bool LosesLastParts
    {
        set => packetLayer.LosesLastParts = value;
    }

    /// <summary>Messages that need several packets arrive as parts without content.</summary>
    public bool EmptiesParts
    {
        set => packetLayer.EmptiesParts = value;
    }

    /// <summary>The client acknowledges nothing more, but stays connected.</summary>
    public bool IsSilent
    {
        set => packetLayer.IsSilent = value;
    }

    /// <summary>Processes the messages that have arrived.</summary>
    public RawClient Poll()
    {
        network.PollEvents();
        return this;
    }

    public void Join(string room)
    {
        writer.Start(ClientMessage.JoinRoom);
        writer.Name(room);
        writer.Bool(true);
        new RoomOptions().Write(writer);
        new PlayerInfo("Stranger", []).Write(writer);
        Send(writer.Written);
    }

    /// <summary>The client doesn't hear that the server ends the connection, and sends a ping ten times a second.</summary>
    public void StayAnyway()
    {
        packetLayer.IgnoresEnd = true;
        network.PingInterval = 100;
    }

    public void Send(ReadOnlySpan<byte> message) => server?.Send(message, 0, DeliveryMethod.ReliableOrdered);

    public void Dispose() => network.Stop();

    private void Receive(ReadOnlySpan<byte> message)
    {
        if (message[0] != (byte)ServerMessage.Joined)
            return;
        var reader = new MessageReader(message[1..]);
        Actor = RoomSnapshot.Read(ref reader).Actor;
    }

    private sealed class HostilePacketLayer : ClientPacketLayer
    {
        private const byte PartOfMessage = 0x81;
        private const int PartHeader = 10;
        private const PacketKind Acknowledgement = (PacketKind)3;
        private const PacketKind SeveralPackets = (PacketKind)13;

        /// <summary>Sends the first part of a long message again in place of the last one.</summary>
        public bool LosesLastParts { get; set; }

        public bool EmptiesParts { get; set; }

        public bool IsSilent { get; set; }

        public bool IgnoresEnd { get; set; }

        public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
        {
            if (IgnoresEnd && Transport.KindOf(data[0]) == PacketKind.Disconnect)
                length = 0;
            else
                base.ProcessInboundPacket(ref endPoint, ref data, ref length);
        }

        public override void ProcessOutBoundPacket(
            ref IPEndPoint endPoint,
            ref byte[] data,
            ref int offset,
            ref int length
        )
        {
            bool isPart = (data[offset] & 0x9F) == PartOfMessage;
            if (LosesLastParts && isPart && data[offset + 6] == data[offset + 8] - 1)
                data.AsSpan(offset + 6, 2).Clear();
            if (EmptiesParts && isPart)
                length = PartHeader;
            if (IsSilent && Transport.KindOf(data[offset]) is Acknowledgement or SeveralPackets)
                length = 0;
            else
                base.ProcessOutBoundPacket(ref endPoint, ref data, ref offset, ref length);
        }
    }
}
