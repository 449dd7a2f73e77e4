/*
 * Takes the server away at different moments of a game, or puts a limited one in its place, and
 * checks which screen and message the player ends up with. The game runs in the test's own process
 * as world, and time passes in it only while a test advances it or waits with Until.
 * ReachMainScreen brings it to the menus and ReachServer also online; StopServer then ends the
 * server. Calling InitializeAsync again within a test starts a new server on the same port.
 */
namespace Marchwyn.Tests.Game;

using System.Net;
using System.Text;
using LiteNetLib;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.UI;
using Microsoft.AspNetCore.Builder;
using Xunit;

/// <summary>Whenever the server goes down, the player ends up in working menus.</summary>
public sealed class ServerLossTests : IAsyncLifetime
{
    /// <summary>
    /// Fixed for the whole test, so that a restarted server is found where the game lost the old
    /// one.
    /// </summary>
    private readonly int port = Ports.Free();
    private readonly GameWorld world = new(isStarting: true);
    private WebApplication server;

    private static GameScreen Screen => MainUIController.Instance.CurrentGameScreen;

    private static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;

    /// <summary>
    /// Runs before each test and again in those that bring the server back. It replaces the field,
    /// so StopServer and DisposeAsync act on the newest server.
    /// </summary>
    public async ValueTask InitializeAsync()
    {
        server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        await TestServers.WarmUpAsync(port);
    }

    public async ValueTask DisposeAsync()
    {
        // The game ends first; in the other order it would still be there to notice the loss of
        // its server.
        world.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task Without_a_server_the_menus_work_and_a_battle_is_refused_until_it_is_back()
    {
        ReachMainScreen(port);
        StopServer();
        // The game has to notice the loss before it is told to play, or the test would examine a
        // connection that breaks on the way instead of a refusal.
        Until(static () => !GameServer.IsReachable);

        NetworkController.Instance.StartBattle("");
        world.Advance(3);

        Assert.Equal((GameScreen.MainScreen, FeedbackScreen.ConnectionLost), (Screen, Popup));

        await InitializeAsync();
        Until(static () => GameServer.IsReachable);
        NetworkController.Instance.StartBattle("");
        world.Until(static () => Screen == GameScreen.Battle);
        // A battle alone proves little, as the game can also fight bots offline.
        Assert.False(Multiplayer.Client.IsOffline);
    }

    [Fact]
    public async Task A_server_that_starts_after_the_game_has_a_league_for_the_player_after_his_first_match()
    {
        // Stopped before the game has reached its menus, so it starts up without ever having seen
        // a server.
        StopServer();
        ServerCommunicationController.Instance.IsEnabled = true;
        Preferences.Set("PlayerName", "REX");
        ReachMainScreen(port);
        Until(static () => !GameServer.IsReachable);

        await InitializeAsync();
        Until(static () => GameServer.IsReachable);
        NetworkController.Instance.StartBattle("FRIENDS");
        Until(static () => Screen == GameScreen.Battle);
        GameController.Instance.CancelGame(true, false);

        Until(static () => LeagueDataController.Instance.CurrentLeagueData.IsRunning);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_falls_on_the_way_into_a_match_leads_back_to_the_menus(bool isInRoom)
    {
        ReachServer();
        // The events mark two points on the way: on the move to a room, and just inside it.
        // StopServer blocks, so the server is gone before the handler returns and the game takes
        // its next step.
        if (isInRoom)
            Multiplayer.Client.RoomJoined += StopServer;
        else
            NetworkController.OnConnectToRoom += StopServer;

        NetworkController.Instance.StartBattle("");

        Until(static () => Screen == GameScreen.Loading);
        // Either message will do. The "or" belongs to the pattern, so the main screen is required
        // with both.
        Until(static () =>
            Screen == GameScreen.MainScreen && Popup is FeedbackScreen.ConnectionLost or FeedbackScreen.ServerProblem
        );
        Assert.Equal("Empty", Scenes.LevelName);
    }

    [Fact]
    public void A_server_that_falls_in_a_match_ends_it()
    {
        ReachServer();
        NetworkController.Instance.StartBattle("");
        Until(static () => Screen == GameScreen.Battle);

        StopServer();

        Until(static () => Popup == FeedbackScreen.ConnectionLost);
        // The message alone does not leave the arena; the match is ended here as the player would
        // do it, and only then is the empty level awaited.
        GameController.Instance.CancelGame(true, false);
        Until(static () => Scenes.LevelName == "Empty");
    }

    [Fact]
    public void A_server_that_falls_as_the_match_ends_leaves_its_result_uncovered()
    {
        ReachServer();
        NetworkController.Instance.StartBattle("");
        Until(static () => Screen == GameScreen.Battle);
        // Here the match is ended before the server falls, the reverse of the test above. The loss
        // no longer matters to the player, so no message may cover the result.
        GameController.Instance.CancelGame(true, false);

        StopServer();

        Until(static () => Screen == GameScreen.MatchResultLiveMission);
        Assert.False(UIFeedbackController.Instance.IsAnyFeedbackScreenOpen());
    }

    [Fact]
    public async Task A_friends_room_after_a_lost_match_shows_its_code()
    {
        ReachServer();
        string code = NetworkController.Instance.JoinRoomCode;
        NetworkController.Instance.StartBattle(code);
        Until(static () => Screen == GameScreen.Battle);
        GameController.Instance.StartFriendsMatch();
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.KillerKing);
        LiveMissionController.Instance.FinishLiveMission(-1);
        world.Advance(8);
        // Makes sure that the first match has moved on to mission 1. Otherwise the 0 expected in
        // the second one would not show that the old index was dropped.
        Assert.Equal(1, LiveMissionController.Instance.CurrentLiveMissionIndex.Value);
        StopServer();
        Until(static () => Popup == FeedbackScreen.ConnectionLost);
        GameController.Instance.CancelGame(true, false);
        UIFeedbackController.Instance.CloseFeedbackScreen();
        Until(static () => Screen == GameScreen.MainScreen);

        await InitializeAsync();
        Until(static () => GameServer.IsReachable);
        // The same code on a new server opens a fresh room, which has to wait for friends again
        // instead of going on where the lost match stood.
        NetworkController.Instance.StartBattle(code);
        Until(static () => Screen == GameScreen.Battle);
        world.Advance(4);

        Assert.Equal(0, LiveMissionController.Instance.CurrentLiveMissionIndex.Value);
        Assert.Equal(
            UIInGameTopBarPanelHandler.PanelAnimationState.WaitingForFriendsVisible,
            Scenes.Find<UIInGameTopBarPanelHandler>()!.CurrentPanelAnimationState
        );
    }

    [Fact]
    public void With_a_server_whose_rooms_are_closed_the_player_fights_bots()
    {
        // The port answers HTTP requests only, so the game finds a server but no rooms on it. The
        // using closes the listener, which also ends its answering loop.
        using var tuning = ServeTuning(out int otherPort);
        ReachMainScreen(otherPort);

        NetworkController.Instance.StartBattle("");

        Until(static () => Screen == GameScreen.Battle);
        Assert.Equal(
            (true, 8),
            (Multiplayer.Client.IsOffline, SwarmLogic.SwarmsController.Instance.GetAllSwarmGroups().Count)
        );
    }

    [Fact]
    public void With_a_server_of_another_version_the_player_is_told_so_and_fights_bots()
    {
        using var tuning = ServeTuning(out int otherPort);
        var events = new EventBasedNetListener();
        events.ConnectionRequestEvent += static request => request.RejectForce([(byte)ConnectionFailure.WrongVersion]);
        // The rooms' library uses UDP and the tuning file comes over TCP, so both can have the
        // same port number. With UnsyncedEvents the refusal is sent from the library's own thread,
        // and nobody has to poll here.
        var rooms = new NetManager(events) { UnsyncedEvents = true };
        rooms.Start(IPAddress.Loopback, IPAddress.IPv6Loopback, otherPort);
        ReachMainScreen(otherPort);
        Until(static () => NetworkController.Instance.IsWrongVersion);

        // A public match and one with a code each bring up the message first. Only the next public
        // attempt, after the loop, leads to a fight against bots.
        foreach (string code in (string[])["", "0ABCD"])
        {
            NetworkController.Instance.StartBattle(code);
            Until(static () => Popup == FeedbackScreen.ServerProblem);
            UIFeedbackController.Instance.CloseFeedbackScreen();
        }
        NetworkController.Instance.StartBattle("");

        Until(static () => Screen == GameScreen.Battle);
        Assert.True(Multiplayer.Client.IsOffline);
        rooms.Stop();
    }

    [Fact]
    public async Task Who_made_way_for_others_while_he_was_in_the_menus_comes_back_when_he_wants_to_play()
    {
        // Serves as the limit and as the number of newcomers: with the game there are 4 players
        // from one address where 3 are allowed, so one has to go.
        const int Players = 3;
        int otherPort = Ports.Free();
        await using var full = TestServers.Build([
            $"--port={otherPort}",
            $"--limits:playersPerAddress={Players}",
            "--limits:loopback=true",
        ]);
        await full.StartAsync(TestContext.Current.CancellationToken);
        ReachMainScreen(otherPort);
        Until(static () => Multiplayer.Client.IsReady);
        // Leaves the game idle in the menus for a while, which makes it the one to give way.
        world.Advance(20);
        var others = Enumerable.Range(0, Players).Select(_ => new HostilePlayer(Multiplayer.Settings)).ToList();
        others.ForEach(other => other.Client.Connect());
        // The others have no game loop, so the condition itself polls them at every check. It
        // holds once the three are ready and the game has lost its place.
        Until(() =>
        {
            others.ForEach(other => other.Client.Poll());
            return others.TrueForAll(other => other.Client.IsReady) && !Multiplayer.Client.IsConnected;
        });

        // at once, he would only take the place of the next one
        world.Advance(10);
        others.ForEach(other => other.Client.Poll());
        // Had the game come back by itself in those ten seconds, one of the three would have been
        // pushed out.
        Assert.True(others.TrueForAll(other => other.Client.IsReady));
        NetworkController.Instance.StartBattle("");

        Until(static () => Screen == GameScreen.Battle);
        Assert.False(Multiplayer.Client.IsOffline);
        others.ForEach(other => other.Dispose());
    }

    [Fact]
    public void A_code_that_names_an_unreachable_region_leads_back_and_is_forgotten()
    {
        // Nothing listens on the port of region 9. The digit at the start of a code names the
        // region, so "9ABCD" leads there.
        Multiplayer.Settings.Regions = [new Region(0, "eu"), new Region(9, "kr", "127.0.0.1", Ports.Free())];
        ReachServer();

        NetworkController.Instance.StartBattle("9ABCD");

        Until(static () => Screen == GameScreen.Loading);
        // GoOnline is only tried once the menu and the message are there, and its success shows
        // that the game can reach its own region again.
        Until(static () =>
            Screen == GameScreen.MainScreen && Popup == FeedbackScreen.ServerProblem && GameClients.GoOnline()
        );
        Assert.Equal((4, 0), (OptionController.Instance.PreferedRegion, Multiplayer.Client.RegionCode));
    }

    [Fact]
    public void The_nearest_region_is_remembered_until_it_falls()
    {
        // Only region 1 has a running server; nothing is expected to answer for region 0.
        Multiplayer.Settings.Regions = [new Region(0, "eu", "127.0.0.1", 1), new Region(1, "us", "127.0.0.1", port)];
        ReachMainScreen(port);

        // a search listens for a second, and a busy server may answer later
        double nextSearch = 0;
        Until(() =>
        {
            // Repeats the search at most every ten seconds of real time: one made at second 3 is
            // followed by the next after second 13. A new search at every check would not leave
            // the last one time to hear its answer.
            if (Time.Real > nextSearch)
            {
                AppStartController.Instance.PingBestRegion();
                nextSearch = Time.Real + 10;
            }
            return Multiplayer.Settings.NearestRegion == 1;
        });
        StopServer();
        // With its server gone the region must be forgotten, not replaced by region 0, which never
        // answered.
        Until(static () => Multiplayer.Settings.NearestRegion is null);
    }

    [Fact]
    public void Looking_into_other_regions_leads_back_to_the_players_own()
    {
        var visited = new HashSet<int>();
        // Regions 0 and 1 name no address and are served by the test's own server, while region 9
        // points to a port without one.
        Multiplayer.Settings.Regions = [new Region(0, "eu"), new Region(1, "us"), new Region(9, "kr", "127.0.0.1", 1)];
        ReachServer();

        var listing = NetworkController.Instance.StartRoutine(NetworkController.Instance.DebugPrintRooms());

        // The region is noted only while the client is ready, so a region that was tried in vain
        // is not counted. The wait goes on after the listing is done until the client is ready
        // again, back in its own region.
        Until(() =>
        {
            if (Multiplayer.Client.IsReady)
                visited.Add(Multiplayer.Client.RegionCode);
            return listing.IsDone && Multiplayer.Client.IsReady;
        });
        // Sorted first, because a HashSet promises no order.
        Assert.Equal([0, 1], visited.Order());
        Assert.Equal((0, GameScreen.MainScreen), (Multiplayer.Client.RegionCode, Screen));
    }

    private void ReachServer()
    {
        ReachMainScreen(port);
        Until(GameClients.GoOnline);
    }

    private void ReachMainScreen(int serverPort)
    {
        Multiplayer.Settings.Port = serverPort;
        // The test starts its server itself, so the game is given a task that is already complete
        // and has no start to wait for.
        GameServer.Ready = Task.CompletedTask;
        world.Until(static () => Screen == GameScreen.MainScreen);
        world.Advance(1);
    }

    /// <summary>
    /// Runs the world at speed 4, which shortens the waits for connections that time out.
    /// </summary>
    private void Until(Func<bool> condition) => world.Until(condition, speed: 4);

    /// <summary>
    /// Blocks until the server is down, so that it can serve as an event handler and the following
    /// line can rely on the loss.
    /// </summary>
    private void StopServer() => server.DisposeAsync().AsTask().Wait();

    /// <summary>A server that has a tuning file, and nothing else.</summary>
    private static HttpListener ServeTuning(out int port)
    {
        port = Ports.Free();
        var server = new HttpListener();
        server.Prefixes.Add($"http://127.0.0.1:{port}/");
        server.Start();
        // Not awaited, as it runs beside the test. Closing the listener makes the pending
        // GetContextAsync fail, and that ends the discarded task without reaching the test.
        _ = AnswerAsync(server);
        return server;
    }

    private static async Task AnswerAsync(HttpListener server)
    {
        // Any path gets the same empty JSON object, so the game receives a valid tuning file that
        // changes nothing.
        while (server.IsListening)
            (await server.GetContextAsync()).Response.Close(Encoding.UTF8.GetBytes("{}"), willBlock: false);
    }
}
