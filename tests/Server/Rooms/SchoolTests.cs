namespace Marchwyn.Tests.Server;

using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Rooms;
using Xunit;
using static LiveServer;

/// <summary>As many players behind one address as may be there, who all press play at once.</summary>
public sealed class SchoolTests
{
    private const int Calls = 10;

    private static readonly PropertyTable Tier = new() { ["Tier"] = 1 };

    [Fact]
    public async Task Two_hundred_players_behind_one_address_meet_play_and_change_rooms_without_a_refusal()
    {
        await using var server = new LiveServer
        {
            Options = ["--limits:loopback=true", "--limits:playersPerAddress=200"],
        };
        await server.InitializeAsync();
        var players = Enumerable.Range(0, 200).Select(_ => new TestPlayer(new RoomsSettings { Port = server.Port }));
        TestPlayer[] school = [.. players];
        foreach (var player in school)
        {
            // as the game does
            player.Client.RandomJoinFailed += _ =>
                player.Client.CreateRoom($"{Guid.NewGuid()}", new RoomOptions { Properties = new(Tier) });
            player.Client.Connect();
        }
        Until(() => school.All(player => player.Client.State == ClientState.InLobby), school);

        for (int match = 0; match < 3; match++)
        {
            Array.ForEach(school, player => player.Client.JoinRandomRoom(8, Tier));
            Until(() => school.All(player => player.Client.Room.Players.Count > 1 && player.Client.IsInRoom), school);
            Play(school, $"Match{match}");
            Array.ForEach(school, player => player.Client.LeaveRoom());
            Until(() => school.All(player => player.Client.State == ClientState.InLobby), school);
        }

        string[] refusals = ["failed", "disconnected", "no join"];
        Assert.DoesNotContain(
            school.SelectMany(player => player.Events),
            note => Array.Exists(refusals, note.StartsWith)
        );
        Array.ForEach(school, player => player.Dispose());
    }

    [Fact]
    public async Task Behind_a_full_address_a_newcomer_gets_the_place_of_somebody_idle_and_never_of_a_player()
    {
        await using var server = new LiveServer
        {
            Options = ["--limits:loopback=true", "--limits:playersPerAddress=3"],
        };
        await server.InitializeAsync();
        using var ann = server.Connect();
        using var ben = server.Connect();
        using var cat = server.Connect();
        ann.Client.CreateRoom("Hall", new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann, ben, cat);

        using var dan = server.Connect();

        // idle for longest
        Until(() => !ben.Client.IsConnected, ann, ben, cat, dan);
        Assert.EndsWith("failed ServerFull, disconnected", ben.EventText);
        Array.ForEach([cat, dan], player => player.Client.JoinRoom("Hall"));
        Until(() => cat.Client.IsInRoom && dan.Client.IsInRoom, ann, cat, dan);
        using var eve = new TestPlayer(new RoomsSettings { Port = server.Port });
        eve.Client.Connect();
        Until(() => eve.Client.State == ClientState.Disconnected, ann, cat, dan, eve);
        Assert.Equal("failed ServerFull", eve.EventText);
    }

    [Fact]
    public async Task Newcomers_who_came_at_the_same_moment_leave_no_more_clients_behind_an_address_than_may_be_there()
    {
        await using var server = new LiveServer
        {
            Options = ["--limits:loopback=true", "--limits:playersPerAddress=5"],
        };
        await server.InitializeAsync();
        TestPlayer[] players = [.. Enumerable.Range(0, 5).Select(_ => server.Connect())];

        // as if three of them had taken one place
        server.Service<ServerSettings>().Limits.PlayersPerAddress = 3;
        using var newcomer = server.Connect();

        Until(() => server.Service<SessionRegistry>().Count == 3, [.. players, newcomer]);
        Assert.True(newcomer.Client.IsConnected);
        Array.ForEach(players, player => player.Dispose());
    }

    /// <summary>Everybody hears all others of his room.</summary>
    private static void Play(TestPlayer[] school, string method)
    {
        for (int call = 0; call < Calls; call++)
        {
            Array.ForEach(school, player => player.Client.Call(1000, method, CallTarget.Others, call));
            Poll(school);
            Thread.Sleep(50);
        }
        Until(
            () =>
                school.All(player =>
                    player.Events.Count(note => note.Contains(method)) == Calls * (player.Client.Room.Players.Count - 1)
                ),
            school
        );
    }
}
