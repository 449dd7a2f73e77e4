namespace Marchwyn.Tests.Server;

using System.Net;
using System.Net.Sockets;
using System.Numerics;
using System.Runtime.CompilerServices;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Rooms;
using Xunit;
using static LiveServer;

/// <summary>A misbehaving client doesn't affect the others, and is disconnected if it continues.</summary>
public sealed class HostileTests(LiveServer server) : IClassFixture<LiveServer>
{
    private static readonly Dictionary<string, Action<MessageWriter, int>> Offences = new()
    {
        ["random bytes"] = (message, _) =>
        {
            var bytes = new byte[300];
            new Random(5).NextBytes(bytes);
            message.Raw(bytes);
        },
        ["too much"] = (message, _) => message.Raw(new byte[20_000]),
        ["a call without its end"] = (message, _) =>
        {
            message.Start(ClientMessage.Call);
            new CallRoute(CallTarget.All, 0, true).Write(message);
            message.Int(0);
        },
        ["a call on something that is no object"] = (message, _) =>
        {
            message.Start(ClientMessage.Call);
            new CallRoute(CallTarget.All, 0, true).Write(message);
            new RemoteCall(0, 77, "Move", []).Write(message);
        },
        ["a method name that is not UTF-8"] = (message, _) =>
        {
            byte[] call = MessageTests.CallMessage(ObjectIds.FirstPersistent, "#");
            call.AsSpan().Replace((byte)'#', (byte)0xFF);
            message.Raw(call);
        },
        ["a method name that clears the screen"] = (message, _) =>
            message.Raw(MessageTests.CallMessage(ObjectIds.FirstPersistent, "\u001B[2J")),
        ["a method name that does so in one letter less"] = (message, _) =>
            message.Raw(MessageTests.CallMessage(ObjectIds.FirstPersistent, "\u009B2J")),
        ["a stream that does not fit into one packet"] = (message, _) =>
        {
            var values = new MessageWriter();
            values.Values([new byte[Limits.StreamMessage]]);
            message.Start(ClientMessage.Stream);
            message.Int(0);
            message.Int(ObjectIds.FirstPersistent);
            message.UShort(values.Length);
            message.Raw(values.Written);
        },
        ["another player's army"] = (message, _) => Create(message, ObjectIds.FirstOf(1) + 50, 1),
        ["an army with its own id, for another player"] = (message, actor) =>
            Create(message, ObjectIds.FirstOf(actor), 1),
        ["what only the master makes"] = (message, actor) => Create(message, ObjectIds.FirstOf(actor), 0),
        ["a level that only the master orders"] = (message, _) =>
        {
            message.Start(ClientMessage.LoadLevel);
            message.Name("Nowhere");
        },
    };

    public static TheoryData<string> Names => [.. Offences.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_client_that_goes_on_with_what_it_may_not_is_thrown_out(string offence)
    {
        using var ann = server.Connect();
        ann.Client.JoinOrCreateRoom(offence, new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann);
        using var stranger = new RawClient(server.Port);
        Until(() => stranger.Poll().IsConnected, ann);
        stranger.Join(offence);
        Until(() => stranger.Poll().Actor > 0 && ann.EventText.EndsWith("+2"), ann);
        ann.TakeEventText();

        var message = new MessageWriter();
        Offences[offence](message, stranger.Actor);
        // too few to count as a flood
        for (int i = 0; i < 100; i++)
            stranger.Send(message.Written);
        Until(() => stranger.Poll().DisconnectCause != null, ann);

        Assert.Equal(ConnectionFailure.Misbehaved, stranger.DisconnectCause);
        Until(() => ann.Events.Count > 0, ann);
        Assert.Equal("-2", ann.EventText);
    }

    [Fact]
    public void A_flood_delays_nobody_and_ends_with_its_source()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        ann.Client.JoinOrCreateRoom("Flood", new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann);
        ben.Client.JoinOrCreateRoom("Flood", new RoomOptions());
        Until(() => ben.Client.IsInRoom, ann, ben);
        using var stranger = new RawClient(server.Port);
        Until(() => stranger.Poll().IsConnected, ann, ben);
        stranger.Join("Flood");
        Until(() => stranger.Poll().Actor > 0, ann, ben);
        using var socket = new UdpClient();
        socket.Connect(IPAddress.Loopback, server.Port);

        var call = new MessageWriter();
        call.Start(ClientMessage.Call);
        new CallRoute(CallTarget.Player, 999, false).Write(call);
        new RemoteCall(0, 1000, "Spam", []).Write(call);
        var garbage = new byte[500];
        for (int number = 0; stranger.DisconnectCause is null; number++)
        {
            for (int i = 0; i < 50; i++)
            {
                stranger.Send(call.Written);
                Random.Shared.NextBytes(garbage);
                socket.Send(garbage);
            }

            ann.Client.Call(1000, "Count", CallTarget.Others, number);
            string heard = $"1:Count({number})";
            Until(() => ben.Events.Contains(heard), ann, ben);
            stranger.Poll();
        }

        Assert.Equal(ConnectionFailure.Misbehaved, stranger.DisconnectCause);
        Assert.DoesNotContain(ben.Events, note => note.Contains("Spam"));
    }

    [Fact]
    public void A_client_that_begins_messages_without_finishing_them_is_thrown_out()
    {
        using var stranger = new RawClient(server.Port) { LosesLastParts = true };
        Until(() => stranger.Poll().IsConnected);

        for (int i = 0; i < 10; i++)
            stranger.Send(new byte[5_000]);

        Until(() => stranger.Poll().DisconnectCause != null);
        Assert.Equal(ConnectionFailure.Misbehaved, stranger.DisconnectCause);
    }

    [Fact]
    public async Task Long_messages_without_content_silence_nobody()
    {
        await using var own = new LiveServer { Options = ["--sockets=1"] };
        await own.InitializeAsync();
        using var ann = own.Connect();
        ann.Client.CreateRoom("Quiet", new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann);
        using var stranger = new RawClient(own.Port) { EmptiesParts = true };
        Until(() => stranger.Poll().IsConnected, ann);

        for (int i = 0; i < 20; i++)
        {
            // as many parts as a message may have, so that they use up the transport's pool of packets
            stranger.Send(new byte[60_000]);
            ann.Client.Call(ObjectIds.FirstPersistent, "Echo", CallTarget.AllThroughServer, i);
            Until(() => ann.Events.Contains($"1:Echo({i})"), ann);
        }
    }

    [Fact]
    public void A_client_that_was_thrown_out_cannot_stay_by_ignoring_it()
    {
        var before = server.Service<SessionRegistry>().All.ToHashSet();
        using var honest = new RawClient(server.Port);
        using var stranger = new RawClient(server.Port);
        Until(() => honest.Poll().IsConnected && stranger.Poll().IsConnected);
        stranger.StayAnyway();

        var sessions = server.Service<SessionRegistry>().All.Except(before).ToList();
        sessions.ForEach(session => session.Disconnect(ConnectionFailure.Misbehaved));

        Until(() => sessions.Exists(session => PeerOf(session).ConnectionState == ConnectionState.Disconnected));
        // the transport forgets the other one after a silence
        Until(() => sessions.TrueForAll(session => PeerOf(session).TimeSinceLastPacket > 1_000));
    }

    [Fact]
    public async Task Clients_that_acknowledge_nothing_keep_nobody_out_of_a_room_with_a_long_history()
    {
        const int Calls = 900;
        await using var small = new LiveServer
        {
            Options =
            [
                "--limits:unacknowledged=10000",
                "--limits:messagesPerSecond=10000",
                "--limits:bytesPerSecond=1000000",
                "--limits:room:bytesPerSecond=1000000",
            ],
        };
        await small.InitializeAsync();
        using var ann = small.Connect();
        using var ben = small.Connect();
        ann.Client.CreateRoom("Long", new RoomOptions { MaxPlayers = 2 });
        ben.Client.CreateRoom("Silent", new RoomOptions { MaxPlayers = 32 });
        Until(() => ann.Client.IsInRoom && ben.Client.IsInRoom, ann, ben);
        for (int number = 1; number <= Calls; number++)
            ann.Client.CallBuffered(ObjectIds.FirstPersistent, "Count", CallTarget.All, number);

        var strangers = Enumerable.Range(0, 31).Select(_ => new RawClient(small.Port)).ToList();
        Until(() => strangers.TrueForAll(stranger => stranger.Poll().IsConnected), ann, ben);
        strangers.ForEach(stranger => stranger.Join("Silent"));
        Until(() => strangers.TrueForAll(stranger => stranger.Poll().Actor > 0), ann, ben);
        strangers.ForEach(stranger => stranger.IsSilent = true);
        int free = 0;
        Until(
            () =>
            {
                ben.Client.Call(ObjectIds.FirstPersistent, "Noise", CallTarget.Others, new byte[900]);
                return !small.Service<SendBacklog>().TryUpdate(ref free, Calls / 2);
            },
            ann,
            ben
        );
        small.Service<SendBacklog>().TryUpdate(ref free, 0);

        using var cat = small.Connect();
        cat.Client.JoinRoom("Long");
        Until(() => cat.Events.Contains($"1:Count({Calls})") || !cat.Client.IsConnected, ann, ben, cat);
        Assert.Equal(Calls, cat.Events.Count(note => note.Contains("Count")));

        var sessions = small.Service<SessionRegistry>();
        Until(() => sessions.All.Count(session => session.IsWatching) == sessions.Count - 3, ann, ben, cat);
        for (int check = 0; check < 5; check++)
            small.Service<SendBacklog>().CheckClients();
        Until(() => ben.Client.Room.Players.Count == 1, ann, ben, cat);
        strangers.ForEach(stranger => stranger.Dispose());
        Assert.True(ann.Client.IsInRoom && cat.Client.IsInRoom);
    }

    [Theory]
    [InlineData(1, 9_000)]
    [InlineData(200, 450)]
    public void The_more_clients_acknowledge_nothing_the_fewer_packets_wait_for_each(int clients, int expected)
    {
        var settings = new ServerSettings();
        using var backlog = new SendBacklog(settings, new SessionRegistry(), TimeProvider.System);
        int[] waiting = new int[clients];

        int packets = 0;
        while (Enumerable.Range(0, clients).All(client => backlog.TryUpdate(ref waiting[client], packets)))
            packets++;

        Assert.InRange(packets, expected, settings.Limits.Unacknowledged / clients);
        int honest = 0;
        Assert.True(backlog.TryUpdate(ref honest, SendBacklog.MinShare));
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "peer")]
    private static extern ref NetPeer PeerOf(Session session);

    private static void Create(MessageWriter message, int id, int owner)
    {
        message.Start(ClientMessage.CreateObject);
        new ObjectRecord(0, id, owner, 0, "Army", Vector3.Zero, Quaternion.Identity, []).Write(message);
    }
}
