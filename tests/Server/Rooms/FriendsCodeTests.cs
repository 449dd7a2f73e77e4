namespace Marchwyn.Tests.Server;

using System.Net;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Lobby;
using Microsoft.Extensions.Time.Testing;
using Xunit;
using static LiveServer;

/// <summary>Friends meet in a room whose name anybody can compute.</summary>
public sealed class FriendsCodeTests(LiveServer server) : IClassFixture<LiveServer>
{
    [Theory]
    [InlineData(false, 8, JoinFailure.Closed)]
    [InlineData(true, 1, JoinFailure.Full)]
    public async Task The_owner_of_a_code_gets_a_room_of_that_name_when_strangers_have_shut_theirs(
        bool isOpen,
        byte maxPlayers,
        JoinFailure expected
    )
    {
        using var http = BackendClient.Connect(server.Port);
        var account = await new BackendClient(http).RegisterAsync("Ann");
        string code = $"0{FriendsCode.HashOf($"{account.Id}")}";
        using var stranger = server.Connect();
        using var ben = server.Connect();
        using var ann = server.Connect();
        await account.GetAsync("PUT user", $"rooms_id={ann.Client.LocalPlayer.UserId}");
        stranger.Client.JoinOrCreateRoom(code, new RoomOptions { IsOpen = isOpen, MaxPlayers = maxPlayers });
        Until(() => stranger.Client.IsInRoom, stranger);
        ben.Client.JoinOrCreateRoom(code, new RoomOptions());
        Until(() => ben.Client.State == ClientState.InLobby, stranger, ben);

        ann.Client.JoinOrCreateRoom(code, new RoomOptions());
        Until(() => ann.Client.State != ClientState.Joining, stranger, ben, ann);
        ben.Client.JoinOrCreateRoom(code, new RoomOptions());
        Until(() => ann.Client.Room.Players.Count == 2 && ben.Client.IsInRoom, stranger, ben, ann);

        Assert.Equal($"connected, lobby, no join {expected}, joined", ben.EventText);
        Assert.Single(stranger.Client.Room.Players);
    }

    [Theory]
    [InlineData("192.0.2.1", 3)]
    [InlineData("127.0.0.1", 100)]
    public void An_address_can_try_only_so_many_codes_that_name_no_room(string text, int expected)
    {
        var time = new FakeTimeProvider();
        var settings = new ServerSettings { Limits = { PlayersPerAddress = 3 } };
        var codes = new FriendsCodes(server.Service<BackendDatabase>(), settings, time);
        var address = IPAddress.Parse(text);
        for (int i = 0; i < 100; i++)
        {
            Assert.True(codes.TryGuess(address));
            codes.Forgive(address);
        }

        Assert.Equal(expected, Enumerable.Range(0, 100).Count(_ => codes.TryGuess(address)));
        time.Advance(TimeSpan.FromMinutes(10));
        Assert.True(codes.TryGuess(address));
    }

    [Fact]
    public async Task Neighbours_who_have_tried_too_many_codes_do_not_lock_out_a_codes_owner()
    {
        using var http = BackendClient.Connect(server.Port);
        var account = await new BackendClient(http).RegisterAsync("Ann");
        await account.GetAsync("PUT user", "rooms_id=ann");
        var settings = new ServerSettings { Limits = { PlayersPerAddress = 0 } };
        var codes = new FriendsCodes(server.Service<BackendDatabase>(), settings, TimeProvider.System);
        string code = $"0{FriendsCode.HashOf($"{account.Id}")}";

        Assert.False(await codes.MayTryAsync(IPAddress.Parse("192.0.2.1"), "ben", code));
        Assert.True(await codes.MayTryAsync(IPAddress.Parse("192.0.2.1"), "ann", code));
    }
}
