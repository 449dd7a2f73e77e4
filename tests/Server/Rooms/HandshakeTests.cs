namespace Marchwyn.Tests.Server;

using System.Net;
using System.Runtime.CompilerServices;
using LiteNetLib;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Rooms;
using Microsoft.Extensions.Time.Testing;
using Xunit;
using static LiveServer;

/// <summary>What the server sends to an address that may be forged, and what an eavesdropper learns.</summary>
public sealed class HandshakeTests(LiveServer server) : IClassFixture<LiveServer>
{
    /// <summary>The transport's header byte of a packet outside any connection.</summary>
    private const byte Unconnected = 9;

    [Fact]
    public void An_address_that_never_answers_gets_one_packet_no_larger_than_its_request()
    {
        using var tap = new RawSocket();
        using var ann = new TestPlayer(new RoomsSettings { Port = tap.Port });
        ann.Client.Connect();
        Until(() => tap.Poll().Count > 0, ann);
        using var victim = new RawSocket(server.Port);

        victim.Send(tap.Received[0]);

        // by the time a later client has the room list, an accepted one would have been pinged
        using var ben = server.Connect();
        bool hasList = false;
        ben.Client.RoomListChanged += () => hasList = true;
        ben.Client.RequestRoomList();
        Until(() => hasList, ben);
        Assert.InRange(Assert.Single(victim.Poll()).Length, 1, victim.Sent[0].Length);
    }

    [Fact]
    public void An_eavesdropper_learns_no_secret_and_cannot_replay_the_handshake()
    {
        using var tap = new RawSocket();
        using var sameAddress = new RawSocket(server.Port);
        using var otherAddress = new RawSocket(server.Port);
        var settings = new RoomsSettings { Port = tap.Port };
        using var ann = new TestPlayer(settings);
        ann.Client.Connect();
        RelayUntil(() => ann.Client.IsReady && HasSession(ann), ann, tap, sameAddress);
        byte[][] handshake = [.. tap.Received];
        ann.Client.Disconnect();
        RelayUntil(() => !HasSession(ann), ann, tap, sameAddress);

        foreach (var packet in handshake)
        {
            Exchange(sameAddress, packet);
            Exchange(otherAddress, packet);
        }

        Assert.False(HasSession(ann));
        Assert.DoesNotContain(tap.Received, packet => packet.AsSpan().IndexOf(settings.Secret) >= 0);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // not a point of the curve
    public void A_public_key_without_its_secret_is_refused(bool isRealKey)
    {
        byte[] key = isRealKey ? UserSecret.PublicKey(UserSecret.Create()) : new byte[UserSecret.PublicKeySize];
        using var stranger = new RawClient(server.Port, key);

        Until(() => stranger.Poll().DisconnectCause != null || stranger.IsConnected);

        Assert.Equal(ConnectionFailure.Misbehaved, stranger.DisconnectCause);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(ConnectRequest.ProtocolVersion - 1)]
    public void A_client_of_an_earlier_protocol_is_told_that_its_version_is_wrong(byte version)
    {
        var request = new MessageWriter();
        request.Byte(version);
        request.Name("Marchwyn");
        request.Name("1.0");
        request.Byte(0);
        request.Raw(UserSecret.Create());
        using var old = new RawClient(server.Port, firstRequest: request.Written.ToArray());

        Until(() => old.Poll().DisconnectCause != null);

        Assert.Equal(ConnectionFailure.WrongVersion, old.DisconnectCause);
    }

    [Fact]
    public void A_stored_secret_always_gives_the_same_user_id() =>
        Assert.Equal(
            "95573026e9bbdf7f9ddb1e657c7e2055",
            UserSecret.PublicId(Convert.FromHexString("000102030405060708090a0b0c0d0e0f"))
        );

    [Theory]
    [InlineData("192.0.2.1:{0}")]
    [InlineData("[2001:db8:0:{0}::1]:7")] // one home's networks
    public void Challenges_expire_and_one_address_redeems_only_so_many(string address)
    {
        var time = new FakeTimeProvider();
        var settings = new ServerSettings { Limits = { PlayersPerAddress = 2 } };
        var challenges = new Challenges(new AddressLimits(settings, time), time);
        var clients = Enumerable
            .Range(1, 10)
            .Select(number => IPEndPoint.Parse(string.Format(address, number)))
            .ToList();
        byte[] old = challenges.Issue(clients[0]);

        Assert.Equal(4, clients.Count(client => challenges.TryRedeem(client, challenges.Issue(client))));
        Assert.Equal(4, clients.Count(challenges.IsVerified));
        time.Advance(Challenges.Lifetime + TimeSpan.FromSeconds(1));

        Assert.False(challenges.IsVerified(clients[0]));
        Assert.False(challenges.TryRedeem(clients[0], old));
        Assert.True(challenges.TryRedeem(clients[0], challenges.Issue(clients[0])));
    }

    [Fact]
    public async Task A_connection_moves_to_a_new_address_only_when_that_address_answers()
    {
        await using var oneSocket = new LiveServer { Options = ["--sockets=1"] };
        await oneSocket.InitializeAsync();
        using var tap = new RawSocket();
        using var oldAddress = new RawSocket(oneSocket.Port);
        using var newAddress = new RawSocket(oneSocket.Port);
        using var victim = new RawSocket(oneSocket.Port);
        using var thief = new RawSocket(oneSocket.Port);
        using var ann = new TestPlayer(new RoomsSettings { Port = tap.Port });
        ann.Client.Connect();
        RelayUntil(() => ann.Client.IsReady, ann, tap, oldAddress);

        ann.Client.CreateRoom("Moved", new RoomOptions());
        byte[]? change = null;
        byte[]? late = null;
        Until(
            () =>
            {
                foreach (byte[] packet in tap.Poll())
                {
                    if (Transport.KindOf(packet[0]) == PacketKind.PeerNotFound)
                        (change, late) = (change ?? packet, change is null ? null : packet);
                    else
                        newAddress.Send(packet);
                }
                newAddress.Poll().ForEach(tap.Send);
                return late != null;
            },
            ann
        );
        // a client that gives another's address as its own
        Assert.Equal((byte)UnconnectedMessage.AddressChallenge, Assert.Single(Exchange(victim, change!))[1]);
        RelayUntil(() => ann.Client.IsInRoom, ann, tap, newAddress);
        // one that the client had repeated arrives when he has already moved
        newAddress.Send(late!);
        RelayUntil(() => newAddress.Received.Count > 0, ann, tap, newAddress);
        Thread.Sleep(200);
        // a thief who has overheard everything is not even challenged
        newAddress.Sent.ForEach(packet => Assert.All(Exchange(thief, packet), reply => Assert.Single(reply)));
        ann.Client.Call(ObjectIds.FirstPersistent, "Echo", CallTarget.AllThroughServer);
        RelayUntil(() => ann.Events.Contains("1:Echo()") || victim.Poll().Count > 0, ann, tap, newAddress);

        Assert.Contains("1:Echo()", ann.Events);
        Assert.Empty(victim.Poll());
    }

    [Fact]
    public void Replies_to_unknown_addresses_never_grow_and_cannot_bounce_between_two_servers()
    {
        using var socket = new RawSocket(server.Port);
        var everyHeader =
            from header in Enumerable.Range(0, 32)
            from size in (int[])[1, 2, 15, 60]
            select (byte[])[(byte)header, .. Enumerable.Repeat((byte)1, size - 1)];

        foreach (byte[] first in everyHeader.Append([Unconnected, .. Probe.Create(1)]))
        {
            byte[] packet = first;
            for (int bounces = 0; Exchange(socket, packet).SingleOrDefault() is { } reply; bounces++)
            {
                Assert.True(reply.Length <= packet.Length && bounces < 3, Convert.ToHexString(first));
                packet = reply;
            }
        }
    }

    [Theory]
    [InlineData(0, false)] // only a forged packet comes from there
    [InlineData(1, true)]
    public void A_packet_that_nobody_could_answer_is_dropped(int port, bool isAccepted) =>
        Assert.Equal(isAccepted, Passes(new IPEndPoint(IPAddress.Parse("192.0.2.1"), port)));

    [Theory]
    [InlineData(1_000, true)]
    [InlineData(Transport.TimeoutMilliseconds - 100, false)]
    public void Nobody_comes_back_from_the_same_port_while_the_transport_forgets_his_old_connection(
        float silence,
        bool isAccepted
    )
    {
        var transport = new NetManager(new EventBasedNetListener());
        transport.Start();
        var old = transport.Connect(new IPEndPoint(IPAddress.Loopback, 9), "");
        transport.Stop();
        TimeSinceLastPacket(old) = silence;

        Assert.Equal(isAccepted, Passes(old));
    }

    /// <summary>Whether the server looks at a request for a connection.</summary>
    private static bool Passes(IPEndPoint sender)
    {
        var limits = new AddressLimits(new ServerSettings(), TimeProvider.System);
        var filter = new PacketFilter(limits, new Challenges(limits, TimeProvider.System), _ => { });
        byte[] request = [(byte)PacketKind.ConnectRequest, .. new byte[100]];
        int length = request.Length;
        filter.ProcessInboundPacket(ref sender, ref request, ref length);
        return length > 0;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_timeSinceLastPacket")]
    private static extern ref float TimeSinceLastPacket(LiteNetPeer peer);

    private bool HasSession(TestPlayer player) =>
        server.Service<SessionRegistry>().All.Any(session => session.UserId == player.Client.LocalPlayer.UserId);

    /// <summary>
    /// Sends a packet and returns the immediate replies: those that arrive before the reply to a probe sent after it.
    /// </summary>
    private static List<byte[]> Exchange(RawSocket socket, byte[] packet)
    {
        const int Marker = 0x7E57;
        socket.Poll();
        socket.Received.Clear();
        socket.Send(packet);
        socket.Send([Unconnected, .. Probe.Create(Marker)]);
        Until(() => socket.Poll().Any(IsMarker));
        return [.. socket.Received.TakeWhile(reply => !IsMarker(reply))];

        static bool IsMarker(byte[] reply) => Probe.TryReadReply(reply.AsSpan(1), out int number) && number == Marker;
    }

    private static void RelayUntil(Func<bool> condition, TestPlayer player, RawSocket tap, RawSocket upstream) =>
        Until(
            () =>
            {
                tap.Relay(upstream);
                return condition();
            },
            player
        );
}
