namespace Marchwyn.Tests.Server;

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Reflection;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;
using Marchwyn.Server;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;
using Marchwyn.Server.Rooms;
using Orleans;
using Xunit;
using static LiveServer;

/// <summary>Room requests that would use up what all players share: rooms, seats, the room list, memory.</summary>
public sealed class RoomRequestTests(LiveServer server) : IClassFixture<LiveServer>
{
    [Theory]
    [InlineData("room")]
    [InlineData("nickname")]
    [InlineData("key")]
    [InlineData("value")]
    public void A_request_with_invalid_UTF8_is_refused_and_leaves_no_room(string field)
    {
        string Text(string name) => name == field ? new string('#', 60) : name;
        var writer = new MessageWriter().Start(ClientMessage.CreateRoom);
        writer.Name(Text("room"));
        new RoomOptions { Properties = new() { [Text("key")] = Text("value") } }.Write(writer);
        new PlayerInfo(Text("nickname"), []).Write(writer);
        byte[] request = writer.Written.ToArray();
        request.AsSpan().Replace((byte)'#', (byte)0xFF);
        Until(() => server.Service<HostedRooms>().Count == 0);
        using var stranger = new RawClient(server.Port);
        Until(() => stranger.Poll().IsConnected);

        for (int i = 0; i < 100; i++)
            stranger.Send(request);

        Until(() => stranger.Poll().DisconnectCause != null);
        Assert.Equal((ConnectionFailure.Misbehaved, 0), (stranger.DisconnectCause, stranger.Actor));
        Assert.Equal(0, server.Service<HostedRooms>().Count);
    }

    [Fact]
    public void An_entry_that_throws_leaves_neither_seat_nor_room()
    {
        var counts = new List<int>();
        var room = new HostedRoom(
            "Hall",
            new RoomOptions(),
            new RoomLimits(),
            TimeProvider.System,
            TimeProvider.System,
            changed => counts.Add(changed.CreateReport().PlayerCount)
        );
        var unwritable = new PlayerInfo(new string('x', Limits.Name + 1), []);

        Assert.Throws<ArgumentException>(() => room.TryEnter(new SilentConnection(), "id", unwritable, out _));

        Assert.True(room.IsEnded);
        Assert.Equal([0], counts);
    }

    [Fact]
    public async Task A_room_that_ends_while_its_lobby_is_out_of_reach_still_tells_its_grain()
    {
        var grains = DispatchProxy.Create<IGrainFactory, GrainsWithoutLobby>();
        var settings = server.Service<ServerSettings>();
        using var rooms = new HostedRooms(
            grains,
            server.Service<GatewayLinks>(),
            settings,
            TimeProvider.System,
            TimeProvider.System
        );
        var gateway = server.Service<ClusterGateway>();
        var options = new MessageWriter();
        new RoomOptions().Write(options);
        var request = new EnterRequest(
            "",
            "Hall",
            true,
            false,
            options.Written.ToArray(),
            [],
            "id",
            default,
            default,
            gateway,
            IPAddress.Loopback,
            OwnsCode: false,
            IsOwnerTold: false
        );
        var room = await rooms.CreateAsync(request);
        var player = new SilentConnection();
        room!.TryEnter(player, "id", new PlayerInfo("", []), out _); // there are few rooms

        room.Leave(player);

        Until(() => ((GrainsWithoutLobby)grains).IsTold);
    }

    [Fact]
    public async Task A_player_who_cannot_be_sent_the_room_does_not_keep_a_seat()
    {
        await using var generous = new LiveServer { Options = ["--limits:room:propertyBytes=16000"] };
        await generous.InitializeAsync();
        var players = Enumerable.Range(0, 5).Select(_ => generous.Connect()).ToArray();

        foreach (var player in players)
        {
            player.Client.SetPlayerProperties(new() { ["a"] = new byte[7_500], ["b"] = new byte[7_500] });
            player.Client.JoinOrCreateRoom("Heavy", new RoomOptions());
            Until(() => player.Client.State != ClientState.Joining, players);
        }

        Until(() => players[0].EventText.EndsWith("+5, -5"), players);
        Array.ForEach(players, player => player.Dispose());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task An_entry_that_times_out_ends_the_connection_and_frees_the_seat(bool isAlreadyGone)
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        string name = ann.Client.LocalPlayer.UserId;
        ann.Client.CreateRoom(name, new RoomOptions());
        Until(() => ann.Client.IsInRoom && FindSession(ben) != null, ann, ben);
        var session = FindSession(ben)!; // found above
        if (isAlreadyGone)
            ben.Client.Disconnect();
        Until(() => session.IsClosed == isAlreadyGone);
        var grains = DispatchProxy.Create<IGrainFactory, TimingOutGrains>();
        ((TimingOutGrains)grains).Real = server.Service<IGrainFactory>();
        // with a registry of its own, the room takes Ben for another server's client and cannot see him disconnect
        var matchmaker = new Matchmaker(
            grains,
            server.Service<ClusterGateway>(),
            new(),
            server.Service<FriendsCodes>(),
            TimeProvider.System
        );
        var request = new RoomRequest(name, false, true, new(), new PlayerInfo("", []), ServerMessage.JoinFailed);

        await Assert.ThrowsAsync<TimeoutException>(() => matchmaker.EnterAsync(session, request));

        Until(() => ann.EventText.EndsWith("+2, -2") && !ben.Client.IsConnected, ann, ben);
    }

    [Fact]
    public void Players_who_ask_for_a_missing_room_at_once_are_all_told_so()
    {
        var players = Enumerable.Range(0, 12).Select(_ => server.Connect()).ToArray();

        for (int round = 0; round < 10; round++)
        {
            foreach (var player in players)
            {
                player.TakeEventText();
                player.Client.JoinRoom("Ended");
                player.Client.Flush();
            }
            Until(() => players.All(player => player.Client.State != ClientState.Joining), players);
            Assert.All(players, player => Assert.Equal("no join NoSuchRoom", player.EventText));
        }

        Array.ForEach(players, player => player.Dispose());
    }

    [Fact]
    public void Requests_do_not_queue_up_behind_one_that_is_unanswered()
    {
        var request = new MessageWriter().Start(ClientMessage.JoinRandomRoom);
        request.Byte(8);
        request.Properties(new() { ["Tier"] = 99 });
        new PlayerInfo("Stranger", []).Write(request);
        using var stranger = new RawClient(server.Port);
        Until(() => stranger.Poll().IsConnected);

        // well within the rate limits; from the second on, each waits for the room that the first is expected to open
        for (int i = 0; i < 200; i++)
            stranger.Send(request.Written);

        Until(() => stranger.Poll().DisconnectCause != null);
        Assert.Equal(ConnectionFailure.Misbehaved, stranger.DisconnectCause);
    }

    [Fact]
    public void A_client_that_asks_for_one_room_after_the_other_is_slowed_down()
    {
        using var ann = server.Connect();

        var watch = Stopwatch.StartNew();
        for (int i = 0; i < 7; i++)
        {
            ann.Client.JoinRoom("Nowhere");
            Until(() => ann.Client.State != ClientState.Joining, ann);
        }

        Assert.True(watch.Elapsed.TotalSeconds > 0.9);
    }

    [Fact]
    public void A_search_that_fails_keeps_no_seat_from_others()
    {
        var tier = new PropertyTable { ["Tier"] = "rare" };
        using var ann = server.Connect();
        using var ben = server.Connect();
        using var stranger = server.Connect();
        ann.Client.CreateRoom("Two seats", new RoomOptions { MaxPlayers = 2, Properties = tier });
        Until(() => ann.Client.IsInRoom, ann);
        stranger.Client.SetPlayerProperties(new() { ["Banner"] = new byte[2_000] });
        stranger.Client.JoinRandomRoom(2, tier);
        Until(() => stranger.EventText.EndsWith("no random join BadRequest"), stranger);

        ben.Client.JoinRandomRoom(2, tier);

        Until(() => ben.Client.State != ClientState.Joining, ann, ben);
        Assert.True(ben.Client.IsInRoom);
    }

    [Fact]
    public void A_slow_lobby_is_sent_only_the_latest_of_the_reports_that_waited()
    {
        var sent = new ConcurrentQueue<long>();
        var answer = new TaskCompletionSource();
        var reporter = new LobbyReporter(report =>
        {
            sent.Enqueue(report.Timestamp);
            return answer.Task;
        });
        reporter.Submit(new RoomReport("Hall", 1, [], 0));
        Until(() => !sent.IsEmpty);

        for (int number = 1; number <= 100; number++)
            reporter.Submit(new RoomReport("Hall", 1, [], number));
        answer.SetException(new TimeoutException());

        Until(() => sent.Contains(100));
        Assert.Equal([0, 100], sent);
    }

    [Fact]
    public void Rooms_with_large_listings_do_not_stop_the_room_list()
    {
        var options = new RoomOptions
        {
            Properties = new() { ["Banner"] = new byte[1_700] },
            LobbyProperties = ["Banner"],
        };
        var owners = Enumerable.Range(0, 40).Select(_ => server.Connect()).ToArray();
        foreach (var owner in owners)
            owner.Client.CreateRoom(owner.Client.LocalPlayer.UserId, options);
        Until(() => owners.All(owner => owner.Client.IsInRoom), owners);

        using var ann = server.Connect();
        ann.Client.RequestRoomList();

        try
        {
            Until(() => ann.Client.RoomList.Count > 0, ann);
            // or the server would soon disconnect her
            Until(() => FindSession(ann) is { IsWatching: false }, ann);
        }
        finally
        {
            Array.ForEach(owners, owner => owner.Dispose());
        }
    }

    private Session? FindSession(TestPlayer player) =>
        server.Service<SessionRegistry>().All.FirstOrDefault(one => one.UserId == player.Client.LocalPlayer.UserId);

    /// <summary>Hands out the real room grains, except that the answer to an entry is lost.</summary>
    private class TimingOutGrains : DispatchProxy
    {
        public object? Real { get; set; }

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            object? result = method?.Invoke(Real, arguments);
            if (result is not IRoomGrain room)
                return result is Task<JoinFailure?> entry ? TimeOutAsync(entry) : result;
            var proxy = Create<IRoomGrain, TimingOutGrains>();
            ((TimingOutGrains)proxy).Real = room;
            return proxy;
        }

        private static async Task<JoinFailure?> TimeOutAsync(Task entry)
        {
            await entry;
            throw new TimeoutException();
        }
    }

    /// <summary>The server of all lobbies has failed.</summary>
    private class GrainsWithoutLobby : DispatchProxy
    {
        private GrainsWithoutLobby? factory;
        private volatile bool isTold;

        public bool IsTold => isTold;

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            if (method!.ReturnType.IsAssignableTo(typeof(IGrain))) // a proxy's calls have methods
            {
                object grain = Create(method.ReturnType, typeof(GrainsWithoutLobby));
                ((GrainsWithoutLobby)grain).factory = this;
                return grain;
            }
            if (method.Name != nameof(IRoomGrain.Exists))
                return Task.FromException(new TimeoutException());
            factory!.isTold = true; // set above
            return Task.FromResult(false);
        }
    }

    private sealed class SilentConnection() : Connection(Guid.NewGuid(), IPAddress.Loopback)
    {
        public override void Send(ReadOnlySpan<byte> message, bool isReliable) { }
    }
}
