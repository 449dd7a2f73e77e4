namespace Marchwyn.Tests.Server;

using System.Numerics;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Xunit;
using static LiveServer;

/// <summary>Friends meet in a room whose name anybody can compute.</summary>
public sealed class FriendsCodeTests(LiveServer server) : IClassFixture<LiveServer>
{
    [Theory]
    [InlineData(false, 8, false)]
    [InlineData(true, 1, false)]
    [InlineData(false, 8, true)]
    public async Task The_owner_of_a_code_gets_a_room_of_that_name_when_others_have_shut_theirs(
        bool isOpen,
        byte maxPlayers,
        bool mayOnlyCreate
    )
    {
        using var stranger = server.Connect();
        using var ben = server.Connect();
        using var ann = server.Connect();
        string code = await GetCodeOfAsync(ann);
        stranger.Client.JoinOrCreateRoom(code, new RoomOptions { IsOpen = isOpen, MaxPlayers = maxPlayers });
        Until(() => stranger.Client.IsInRoom, stranger);
        ben.Client.JoinOrCreateRoom(code, new RoomOptions());
        // he waits for another room only if this one is closed
        if (isOpen)
            Until(() => ben.Client.State == ClientState.InLobby, stranger, ben);

        if (mayOnlyCreate)
            ann.Client.CreateRoom(code, new RoomOptions());
        else
            ann.Client.JoinOrCreateRoom(code, new RoomOptions());
        Until(() => ann.Client.State != ClientState.Joining, stranger, ben, ann);
        if (isOpen)
            ben.Client.JoinOrCreateRoom(code, new RoomOptions());
        Until(() => ann.Client.Room.Players.Count == 2 && ben.Client.IsInRoom, stranger, ben, ann);

        Assert.Equal($"connected, lobby, {(isOpen ? "no join Full, " : "")}joined", ben.EventText);
        Assert.Single(stranger.Client.Room.Players);
    }

    [Fact]
    public async Task The_friends_of_a_codes_owner_find_seats_beside_him_although_strangers_left_only_one()
    {
        var strangers = Connect(7);
        using var ann = server.Connect();
        string code = await GetCodeOfAsync(ann);
        EnterAll(strangers);

        var friends = Connect(3);
        // they may be her friends, so she looks first
        ann.Client.CreateRoom(code, new RoomOptions());
        Until(() => ann.EventText.EndsWith("no join NameTaken", StringComparison.Ordinal), ann);
        ann.Client.CreateRoom(code, new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann);
        EnterAll(friends);

        Until(() => ann.Client.Room.Players.Count == 4, [ann, .. friends, .. strangers]);
        Array.ForEach([.. friends, .. strangers], player => player.Dispose());

        TestPlayer[] Connect(int count) => [.. Enumerable.Range(0, count).Select(_ => server.Connect())];

        void EnterAll(TestPlayer[] players)
        {
            Array.ForEach(players, player => player.Client.JoinOrCreateRoom(code, new RoomOptions()));
            Until(() => players.All(player => player.Client.IsInRoom), [ann, .. players]);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_owner_of_a_code_leads_its_room_until_the_match_begins_whoever_was_first(bool isVisible)
    {
        using var stranger = server.Connect();
        using var ann = server.Connect();
        string code = await GetCodeOfAsync(ann);
        stranger.Client.JoinOrCreateRoom(code, new RoomOptions { IsVisible = isVisible });
        Until(() => stranger.Client.IsInRoom, stranger);
        stranger.Client.SetRoomProperties(new() { ["Finished"] = 3 });
        stranger.Client.CreateRoomObject("Trap", Vector3.Zero, Quaternion.Identity);
        stranger.Client.Call(ObjectIds.FirstPersistent, "Ready", CallTarget.AllThroughServer);
        Until(() => stranger.Events.Contains("1:Ready()"), stranger);

        ann.Client.CreateRoom(code, new RoomOptions { Properties = new() { ["Host"] = "Ann" } });
        Until(() => ann.Client.IsInRoom, ann);
        // he is not the master any more, although he has not heard of it
        stranger.Client.SetRoomProperties(new() { ["Late"] = true });
        stranger.Client.CallBuffered(ObjectIds.FirstPersistent, "Start", CallTarget.Others);
        Until(() => ann.Client.IsMaster && ann.Events.Contains("1:Start()"), ann, stranger);
        Assert.Equal("Host", Assert.Single(ann.Client.Room.Properties).Key);
        Until(() => stranger.Client.Room.Properties.Keys.SequenceEqual(["Host"]), ann, stranger);
        Assert.DoesNotContain("Trap", ann.EventText);
        Claim(stranger);
        Assert.True(ann.Client.IsMaster);

        ann.Client.CallBuffered(ObjectIds.FirstPersistent, "Start", CallTarget.Others);
        ann.Client.AppointMaster(ann.Client.Room.Players[0]);
        Claim(ann);
        Assert.False(ann.Client.IsMaster);

        void Claim(TestPlayer player)
        {
            player.TakeEventText();
            player.Client.AppointMaster(player.Client.LocalPlayer);
            player.Client.Call(ObjectIds.FirstPersistent, "Claimed", CallTarget.AllThroughServer);
            // the server has dealt with the claim before it
            Until(() => player.Events.Contains($"{player.Client.LocalPlayer.Actor}:Claimed()"), ann, stranger);
        }
    }

    [Fact]
    public void Who_comes_back_while_his_friends_still_look_at_their_last_result_waits_for_the_next_room()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        ann.Client.CreateRoom("0123", new RoomOptions { IsOpen = false });
        Until(() => ann.Client.IsInRoom, ann);
        ben.Client.JoinOrCreateRoom("0123", new RoomOptions());
        long start = Environment.TickCount64;
        Until(() => Environment.TickCount64 - start > 500, ann, ben);

        ann.Client.LeaveRoom();

        Until(() => ben.Client.IsInRoom, ann, ben);
        Assert.Equal("connected, lobby, created, joined", ben.EventText);
    }

    [Fact]
    public void Who_stays_in_a_finished_match_does_not_keep_its_friends_from_the_next()
    {
        using var stranger = server.Connect();
        using var ben = server.Connect();
        stranger.Client.CreateRoom("0456", new RoomOptions { IsOpen = false });
        Until(() => stranger.Client.IsInRoom, stranger);

        ben.Client.JoinOrCreateRoom("0456", new RoomOptions());

        Until(() => ben.Client.State != ClientState.Joining, stranger, ben);
        Assert.Equal("connected, lobby, created, joined", ben.EventText);
    }

    [Fact]
    public async Task The_owner_of_a_code_is_back_with_his_friends_at_once_after_he_lost_the_connection()
    {
        using var ben = server.Connect();
        using var ann = server.Connect();
        string code = await GetCodeOfAsync(ann);
        ben.Client.JoinOrCreateRoom(code, new RoomOptions { IsVisible = false });
        Until(() => ben.Client.IsInRoom, ben);
        ann.Client.CreateRoom(code, new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann, ben);

        ann.Client.Disconnect();
        Until(() => ben.Client.Room.Players.Count == 1, ann, ben);
        ann.Client.Connect();
        Until(() => ann.Client.State == ClientState.InLobby, ann, ben);
        ann.Client.CreateRoom(code, new RoomOptions());

        Until(() => ben.Client.Room.Players.Count == 2, ann, ben);
    }

    [Theory]
    [InlineData(true)] // the match has begun without him
    [InlineData(false)] // he has just left them
    public async Task The_owner_of_a_code_hears_once_that_others_use_its_room_and_then_gets_another(bool hasBegun)
    {
        using var stranger = server.Connect();
        using var ann = server.Connect();
        string code = await GetCodeOfAsync(ann);
        stranger.Client.JoinOrCreateRoom(code, new RoomOptions { IsVisible = false });
        Until(() => stranger.Client.IsInRoom, stranger);
        if (hasBegun)
        {
            stranger.Client.CallBuffered(ObjectIds.FirstPersistent, "Start", CallTarget.AllThroughServer);
            Until(() => stranger.EventText.Contains("Start", StringComparison.Ordinal), stranger);
        }
        Visit();
        if (!hasBegun)
        {
            // he may only have changed a card
            Open("joined, master 3");
            Leave();
        }

        Open("no join NameTaken");
        // he looks who it is
        Visit();
        Open("no join NameTaken");
        Open("created, joined");

        Assert.Single(ann.Client.Room.Players);

        void Visit()
        {
            ann.Client.JoinRoom(code);
            Until(() => ann.Client.IsInRoom, ann, stranger);
            Leave();
        }

        void Leave()
        {
            // as the game does it
            if (ann.Client.IsMaster)
                ann.Client.AppointMaster(ann.Client.Room.Players[0]);
            ann.Client.LeaveRoom();
            Until(() => ann.Client.State == ClientState.InLobby, ann, stranger);
        }

        void Open(string outcome)
        {
            ann.TakeEventText();
            ann.Client.CreateRoom(code, new RoomOptions());
            Until(() => ann.EventText == outcome, ann, stranger);
        }
    }

    [Fact]
    public void The_list_of_rooms_tells_nobody_a_friends_code()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        using var stranger = server.Connect();
        ann.Client.CreateRoom("0ABC", new RoomOptions());
        ben.Client.CreateRoom("Public", new RoomOptions());
        Until(() => ann.Client.IsInRoom && ben.Client.IsInRoom, ann, ben);

        stranger.Client.RequestRoomList();

        Until(() => stranger.Client.RoomList.Any(static room => room.Name == "Public"), ann, ben, stranger);
        Assert.DoesNotContain(stranger.Client.RoomList, static room => room.Name == "0ABC");
    }

    [Fact]
    public async Task Who_opens_the_room_of_a_code_again_and_again_keeps_its_owner_waiting_only_once()
    {
        byte[] secret = UserSecret.Create();
        using var stranger = server.Connect(secret: secret);
        using var sameStranger = server.Connect(secret: secret);
        using var ann = server.Connect();
        string code = await GetCodeOfAsync(ann);
        Begin(stranger);
        Open(ann, "no join NameTaken");
        Begin(sameStranger);

        Open(ann, "created, joined");

        void Begin(TestPlayer player)
        {
            Open(player, "created, joined");
            player.Client.CallBuffered(ObjectIds.FirstPersistent, "Start", CallTarget.AllThroughServer);
            Until(() => player.EventText.Contains("Start"), player);
        }

        void Open(TestPlayer player, string outcome)
        {
            player.TakeEventText();
            player.Client.CreateRoom(code, new RoomOptions { IsVisible = false });
            Until(() => player.EventText == outcome, ann, stranger, sameStranger);
        }
    }

    [Fact]
    public async Task An_address_can_try_only_so_many_codes_that_name_no_room_and_asking_for_ones_own_gives_none_back()
    {
        await using var strict = new LiveServer
        {
            Options = ["--limits:loopback=true", "--limits:playersPerAddress=3"],
        };
        await strict.InitializeAsync();
        using var http = BackendClient.Connect(strict.Port);
        var account = await new BackendClient(http).RegisterAsync("Ann");
        using var ann = strict.Connect();
        await account.GetAsync("PUT user", $"rooms_id={ann.Client.LocalPlayer.UserId}");
        for (int code = 1; code <= 4; code++)
            Assert.Equal(code <= 3 ? JoinFailure.NoSuchRoom : JoinFailure.Unknown, Try($"0{code}"));

        for (int i = 0; i < 3; i++)
        {
            ann.Client.JoinOrCreateRoom($"0{FriendsCode.HashOf($"{account.Id}")}", new RoomOptions());
            Until(() => ann.Client.IsInRoom, ann);
            ann.Client.LeaveRoom();
            Until(() => ann.Client.State == ClientState.InLobby, ann);
        }

        Assert.Equal(JoinFailure.Unknown, Try("05"));

        JoinFailure Try(string code)
        {
            JoinFailure? answer = null;
            ann.Client.JoinFailed += cause => answer ??= cause;
            ann.Client.JoinRoom(code);
            Until(() => answer != null, ann);
            return answer!.Value; // it has just come
        }
    }

    /// <summary>Registers the player, and returns the code of his friends' room.</summary>
    private async Task<string> GetCodeOfAsync(TestPlayer player)
    {
        using var http = BackendClient.Connect(server.Port);
        var account = await new BackendClient(http).RegisterAsync("Ann");
        await account.GetAsync("PUT user", $"rooms_id={player.Client.LocalPlayer.UserId}");
        return $"0{FriendsCode.HashOf($"{account.Id}")}";
    }
}
