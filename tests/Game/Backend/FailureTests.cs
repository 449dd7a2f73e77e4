namespace Marchwyn.Tests.Game.Backend;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.UI;
using Xunit;
using static OnlineGame;

public sealed class FailureTests
{
    private static bool IsSpinning => MainUIController.Instance.WaitingSpinner.Object.IsActive;

    [Theory]
    [InlineData(Fault.Down)]
    [InlineData(Fault.Silent)]
    [InlineData(Fault.Unavailable)]
    [InlineData(Fault.NotJson)]
    [InlineData(Fault.WrongJson)]
    [InlineData(Fault.LostAnswer)]
    public async Task A_failing_server_holds_up_nobody_and_every_point_counts_once(Fault fault)
    {
        await using var server = await TestBackend.StartAsync();
        server.Fault = fault;
        using var game = new OnlineGame(server, name: null);
        game.EnterName("Rex");
        game.Until(() => server.Count("POST users") > 0);
        game.Advance(6);
        Assert.Equal(
            ("REX", FeedbackScreen.None, false),
            (Player.Instance.PlayerName, Popup, Client.IsRegisteredOnServer)
        );
        Book(50);

        RestartWithoutFault();
        Assert.Equal(("1000", 50), (League.GetPlayerScoreEntry().UserId, League.GetPlayerScoreEntry().Score));

        server.Fault = fault;
        int bookings = server.Count("PUT score");
        Book(20);
        game.Until(() => server.Count("PUT score") > bookings);
        Book(30);
        League.SetSeenLeagueStartCutscene(true);
        MainUIController.Instance.CurrentGameScreen = GameScreen.League;
        League.RefreshLeagueData(true);
        game.Advance(2);
        Assert.True(IsSpinning || fault != Fault.Silent);
        game.Advance(8.5);
        Assert.Equal((false, 1, 50), (IsSpinning, League.CurrentPlayerStage, League.GetPlayerScoreEntry().Score));

        RestartWithoutFault();
        Assert.Equal(100, League.GetPlayerScoreEntry().Score);

        void RestartWithoutFault()
        {
            // the killed game's last requests still meet the fault
            if (fault != Fault.Silent)
                game.Settle();
            server.Fault = Fault.None;
            game.Restart(server);
            game.Settle();
        }
    }

    [Fact]
    public async Task With_a_full_disk_the_server_hears_of_nothing_that_a_quit_would_undo()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server, name: null);
        var notice = Scenes.Find<UISaveProblem>()!; // in the start scene
        // a folder in the place of the next file stops every write
        string obstacle = Path.Combine(Preferences.Folder!, "preferences.next.json");

        game.Until(static () => Preferences.IsSaved);
        Directory.CreateDirectory(obstacle);
        game.EnterName("Rex");
        game.Advance(12);
        game.Until(() => notice.Plate.IsActive);
        Assert.Equal((true, 0), (notice.Plate.IsActive, server.Count("POST users")));
        Directory.Delete(obstacle);
        game.Until(static () => Client.IsRegisteredOnServer);
        game.Settle();
        Assert.Equal((false, 1), (notice.Plate.IsActive, server.Count("POST users")));

        game.Until(static () => Preferences.IsSaved);
        Directory.CreateDirectory(obstacle);
        int leagues = server.Count("GET /league");
        Book(50);
        League.RefreshLeagueData(true);
        game.Advance(12);
        game.Until(() => notice.Plate.IsActive);
        Assert.Equal(
            (true, 0, leagues),
            (notice.Plate.IsActive, server.Count("PUT score"), server.Count("GET /league"))
        );
        Directory.Delete(obstacle);
        game.Until(static () => League.GetPlayerScoreEntry().Score == 50);
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("""{"chunk":7,"playerstage":"x","result":true,"zones":[]}""")]
    [InlineData("""{"chunk":{"scores":{}},"playerstage":9,"result":{"position":1}}""")]
    public void A_league_reply_without_a_group_changes_nothing(string reply)
    {
        using var world = new GameWorld();
        League.ParseLeagueData(JSONObject.Parse("""{"playerstage":4,"chunk":{"id":5,"league":"2-1"}}"""), true);
        var before = League.CurrentLeagueData;

        League.ParseLeagueData(JSONObject.Parse(reply), true);

        Assert.Equal(
            (before, 4, 0),
            (League.CurrentLeagueData, League.CurrentPlayerStage, League.GetAndAddRankReward())
        );
    }

    [Fact]
    public void A_hostile_servers_endless_table_is_cut()
    {
        using var world = new GameWorld();
        string name = new('W', 5000);
        string rows = string.Join(
            ',',
            Enumerable.Range(0, 3000).Select(id => $$"""{ "userId": {{id}}, "username": "{{name}}" }""")
        );

        League.ParseLeagueData(
            JSONObject.Parse($$"""{ "chunk": { "id": 5, "league": "2-1", "scores": [{{rows}}] } }"""),
            true
        );

        Assert.Equal(100, League.CurrentLeagueData.Scores.Count);
        Assert.InRange(League.SaveValues()!.ToText().Length, 1, 20_000);
    }

    [Fact]
    public async Task After_a_403_the_game_registers_again_once_and_keeps_its_points()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        // who comes into the lobby without an account registers, too
        game.Until(static () => Multiplayer.Client.IsReady);

        server.Fault = Fault.Forbidden;
        Book(70);
        game.Settle();
        Assert.Equal((2, false), (server.Count("POST users"), Client.IsRegisteredOnServer));

        // an id that the server does not know, as after the loss of its database
        server.Fault = Fault.None;
        SaveController.Commit(static () => Client.AcceptRegistration("4711"));
        game.Restart(server);
        game.Settle();
        Assert.Equal(("1000", 70), (League.GetPlayerScoreEntry().UserId, League.GetPlayerScoreEntry().Score));
    }

    [Fact]
    public async Task Points_that_an_earlier_version_left_waiting_are_booked_once()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        SaveController.Commit(static () =>
        {
            Preferences.Set("UnbookedLeaguePoints", 5u);
            Preferences.Set(PendingScore.Key, """{"booking":"b","score":20,"queued":100300}""");
        });

        for (int start = 0; start < 2; start++)
        {
            game.Restart(server);
            game.Settle();

            Assert.Equal(100_325, League.GetPlayerScoreEntry().Score);
        }
        Assert.Equal(3, server.Count("PUT score"));
    }

    [Fact]
    public async Task A_new_name_survives_a_server_that_has_forgotten_the_player()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        SaveController.Commit(static () => GameState.Instance.UserIdFromServer = "4711");
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);
        game.Until(static () => Popup == FeedbackScreen.PlayerName);

        game.EnterName("Ulf");

        game.Until(static () => Popup == FeedbackScreen.None && League.GetPlayerScoreEntry().Username == "ULF");
        Assert.Equal(("ULF", "1000"), (Player.Instance.PlayerName, GameState.Instance.UserIdFromServer));
    }

    [Fact]
    public async Task A_friends_server_neither_learns_nor_wipes_the_account_at_home()
    {
        await using var home = await TestBackend.StartAsync();
        await using var friend = await TestBackend.StartAsync();
        using var game = new OnlineGame(home);
        var (password, roomsId) = (GameState.Instance.Password, Multiplayer.Client.LocalPlayer.UserId);
        home.Fault = Fault.Down;
        Book(40);
        game.Settle();
        friend.AddRival("ADA", 10);

        game.Restart(friend);
        game.Settle();
        Assert.Equal(("1001", "REX", 0), Row());
        Assert.DoesNotContain(friend.Requests, request => request.Contains(password) || request.Contains(roomsId));
        friend.Fault = Fault.Forbidden;
        Book(5);
        game.Settle();

        home.Fault = Fault.None;
        game.Restart(home);
        game.Settle();
        Assert.Equal(("1000", "REX", 40), Row());
        Assert.Equal((1, roomsId), (home.Count("POST users"), Multiplayer.Client.LocalPlayer.UserId));

        static (string, string, int) Row() =>
            League.GetPlayerScoreEntry() is var row ? (row.UserId, row.Username, row.Score) : default;
    }

    [Theory]
    [InlineData("https://example.org", "https://example.org/")]
    [InlineData("https://example.org/api/offer/list?x=", "https://example.org/api/offer/list/")]
    [InlineData("nonsense", "")]
    public void The_tuned_address_is_made_a_base_and_outlasts_a_failed_download(string tuned, string expected)
    {
        using var world = new GameWorld();
        var tuning = Balancing.Instance;
        tuning.ParseBalancing($$"""{"BackendServerUrl":"{{tuned}}","DevBackendServerUrl":"{{tuned}}"}""");
        BackendAddress.ReadFromTuning();
        Assert.Equal(expected, BackendAddress.Url);

        tuning.BackendServerUrl = tuning.DevBackendServerUrl = "/marchwyn/api/";
        tuning.NoBalancingFound();
        BackendAddress.ReadFromTuning();
        Assert.Equal(expected, BackendAddress.Url);
    }

    [Fact]
    public void The_accounts_on_this_machines_server_stay_when_it_takes_another_port()
    {
        using var world = new GameWorld();
        GameServer.UsualPort = Multiplayer.Settings.Port = 7;
        Balancing.Instance.ParseBalancing("""{"BackendServerUrl":"/api/","DevBackendServerUrl":"/api/"}""");
        BackendAddress.ReadFromTuning();
        string key = GameState.AccountKey;

        Multiplayer.Settings.Port = 8;

        Assert.Equal((key, "http://127.0.0.1:8/api/"), (GameState.AccountKey, BackendAddress.Url));

        // the player has chosen it
        GameServer.UsualPort = 8;
        Assert.Equal(key, GameState.AccountKey);
    }

    [Theory]
    [InlineData("http://127.0.0.1:7/a/", "http://LOCALHOST:7", true)]
    [InlineData("http://[::1]:7", "http://127.0.0.2:7", true)]
    [InlineData("https://Example.org/a/", "https://example.org:443/b/", true)]
    [InlineData("http://localhost:7", "http://localhost:8", false)]
    [InlineData("https://example.org", "http://example.org:443", false)]
    [InlineData("http://localhost:7", "http://localhost:7@example.org:7", false)]
    public void An_account_belongs_to_a_host_and_port(string first, string second, bool isSame) =>
        Assert.Equal(isSame, BackendAddress.GetKey("key", first) == BackendAddress.GetKey("key", second));
}
