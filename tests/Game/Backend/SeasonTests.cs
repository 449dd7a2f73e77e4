/*
 * Plays league seasons with the game client on one side and a real server on the other. The online
 * tests start a TestBackend and connect an OnlineGame to it; from there they can book points, end
 * the season on the server's clock and ask for the result with League.UpdateLeagueData, before
 * they compare currencies, stage and popups. Client and server keep separate clocks, so a season
 * can be over for one and still run for the other. Two tests use only a GameWorld and feed results
 * as JSON into League.ParseLeagueData. Many checks rest on one rule: a reward is paid once,
 * whatever is lost, repeated or restarted.
 */
namespace Marchwyn.Tests.Game.Backend;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;
using static OnlineGame;

public sealed class SeasonTests
{
    [Fact]
    public async Task A_new_player_is_named_plays_the_bot_league_meets_a_rival_and_is_paid_once_for_his_season()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        Assert.Equal(("REX", "1000"), (Player.Instance.PlayerName, GameState.Instance.UserIdFromServer));
        // Each recorded request holds method, path, key and body, so the device's ID would be
        // found in whichever of these it was sent.
        Assert.DoesNotContain(server.Requests, request => request.Contains(Helpers.GetUniqueID()));

        League.StartBotLeague();
        Book(500);
        game.Restart(server);
        game.Settle();
        var rows = League.CurrentLeagueData.Scores;
        // Stage 0 is the bot league. Its 100 rows are made by the client, which is why no score
        // request may have reached the server.
        Assert.Equal(
            (0, 100, 1, 500),
            (League.CurrentPlayerStage, rows.Count, League.GetCurrentPlayerRank(), rows[0].Score)
        );
        Assert.InRange(rows[1].Score, 450, 498);
        Assert.Equal((0, 0), (rows[11].Score, server.Count("PUT score")));

        // Only the client's clock jumps four days, which ends the bot league. The server's clock
        // stays where it is, so its first season is still running when the player joins.
        DeviceClock.Provider = new FakeTimeProvider(DateTimeOffset.UtcNow.AddDays(4));
        TimeController.Instance.ApplyServerTime(DeviceClock.UtcNow);
        Book(10);
        game.Restart(server);
        game.Watch(() => League.CurrentLeagueData.LeagueID == "1-1" && game.Popups.Count > 0);
        Assert.Equal([FeedbackScreen.LeagueDivision], game.Popups);
        Assert.Equal(QuestState.Done, QuestController.Instance.GetQuestById("Q10")?.QuestState);

        var rival = server.AddRival("ADA", 900);
        Book(700);
        Book(100);
        game.Settle();
        // 700 and 100 add up to 800. The 10 points booked before the restart belong to no season
        // of the server and must not turn this into 810.
        Assert.Equal(
            [("ADA", 900), ("REX", 800)],
            League.CurrentLeagueData.Scores.Take(2).Select(row => (row.Username, row.Score))
        );
        // The rival asks the server himself, so this proves that the points arrived there and are
        // not just shown in the player's own table.
        Assert.Equal("REX_1000", (string?)(await rival.FetchLeagueAsync())["chunk"]?["scores"]?[1]?["username"]);

        // the result arrives where it can't be shown, and the game is killed
        server.EndSeason();
        int rubies = CurrencyRuby.Rubies;
        MainUIController.Instance.CurrentGameScreen = GameScreen.Battle;
        League.UpdateLeagueData(true);
        game.Settle();
        // With the server down before the restart, the result can only come from what the game
        // saved. A result kept in memory alone would be lost here.
        server.Fault = Fault.Down;
        game.Restart(server);
        Assert.Equal(
            (2, 3, 2),
            (League.CurrentPlayerStage, League.CurrentLeagueData.AdvanceZone, League.CurrentLeagueData.DegradationZone)
        );
        game.Watch(() => game.Popups.Contains(FeedbackScreen.LeagueDivision));
        // Second place pays 2 rubies. The direct call returns 0 because showing the result has
        // already paid it.
        Assert.Equal((rubies + 2, 0), (CurrencyRuby.Rubies, League.GetAndAddRankReward()));

        server.Fault = Fault.None;
        game.Restart(server);
        game.Settle();
        game.Advance(1);
        // The server can be reached again and may still offer the old result. The balance has to
        // stay at 2 rubies more, without a popup, while the next season's group 1-2 is loaded.
        Assert.Equal(
            (rubies + 2, false, "1-2"),
            (CurrencyRuby.Rubies, League.CurrentLeagueData.HasResult, League.CurrentLeagueData.LeagueID)
        );
        Assert.Empty(game.Popups);
    }

    /// <summary>
    /// Climbs the whole ladder, takes the prestige level while the server is away, and then wins a
    /// season on the restarted ladder.
    /// </summary>
    [Fact]
    public async Task The_last_league_gives_one_prestige_level_and_the_ladder_pays_again()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        int rubies = CurrencyRuby.Rubies;
        for (int stage = 1; stage <= LeagueDataController.MaxStage; stage++)
            WinSeason();
        // First place pays 3 rubies, so 27 rubies are nine such rewards.
        Assert.Equal((10, rubies + 27), (League.CurrentPlayerStage, CurrencyRuby.Rubies));
        Assert.Equal([FeedbackScreen.LeagueDivision, FeedbackScreen.LeagueFinished], game.Popups[^2..]);
        Assert.Empty(game.Warnings);

        int globes = CurrencyGlobe.Globes;
        server.Fault = Fault.Down;
        League.FinishLeague();
        game.Until(static () => Level.PrestigeLevel == 1);
        game.Watch(static () => true);
        // The second call comes after the level was granted and must add nothing: 3 globes and
        // level 1, not 6 and 2.
        League.FinishLeague();
        game.Advance(1);
        Assert.Equal((globes + 3, 1, false), (CurrencyGlobe.Globes, Level.PrestigeLevel, League.CanFinishLeague));

        // the server never heard of the prestige level, and learns it from the player's row
        server.Fault = Fault.None;
        game.Restart(server);
        game.Until(static () => League.CurrentPlayerStage == 1);
        WinSeason();
        // One more win pays 3 rubies, 27 + 3 = 30, and leads from stage 1 to stage 2.
        Assert.Equal((2, rubies + 30), (League.CurrentPlayerStage, CurrencyRuby.Rubies));

        void WinSeason()
        {
            // The order matters: the points must have reached the server before its season ends,
            // and the result must be shown and cleared before the next round books points, or two
            // seasons would mix.
            Book(5000);
            game.Settle();
            server.EndSeason();
            League.UpdateLeagueData(true);
            game.Settle();
            Assert.True(League.CurrentLeagueData.LeagueUp);
            game.Watch(static () => !League.CurrentLeagueData.HasResult);
        }
    }

    [Fact]
    public async Task Seasons_go_on_and_are_paid_after_the_embedded_servers_database_was_damaged()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        int rubies = CurrencyRuby.Rubies;
        // the new database numbers players, groups and gifts as the first one did
        for (int life = 1; life <= 2; life++)
        {
            Book(5000);
            game.Settle();
            server.EndSeason();
            server.Give("REX_1000", "gems", 10);
            League.UpdateLeagueData(true);
            OfferController.Instance.CheckFinishedOffers();
            game.Settle();
            // Each life adds 3 rubies for first place and 10 from the gift, so the balance is 13
            // higher after the first and 26 after the second.
            game.Watch(() => CurrencyRuby.Rubies == rubies + 13 * life);
            // The finished group has ID 1 in both lives. A client that told results apart by this
            // number alone would take the second for a repeat and not pay it.
            Assert.Equal((1, 1 + life), (League.FinishedLeagueData.ID, League.CurrentPlayerStage));

            await server.DamageDatabaseAsync();
            game.Restart(server);
            game.Settle();
            // The new database gives out ID 1000 again but knows nothing of the old stage, so the
            // stage has to be brought back by the game.
            Assert.Equal(("1000", 1 + life), (League.GetPlayerScoreEntry().UserId, League.CurrentPlayerStage));
        }
    }

    [Fact]
    public async Task Prestige_taken_on_one_server_can_still_be_taken_on_another()
    {
        await using var home = await TestBackend.StartAsync();
        await using var friend = await TestBackend.StartAsync();
        using var game = new OnlineGame(friend);
        // The helper reads the ID and password of the server the game is connected to at that
        // moment. That is why the friend's ladder is won before the restart and the home ladder
        // after it.
        await WinLastLeagueAsync(friend);
        game.Restart(home);
        game.Settle();
        await WinLastLeagueAsync(home);
        int globes = CurrencyGlobe.Globes;

        // Both servers have a finished ladder, so each grants one level. The third visit goes back
        // to the home server, where the ladder has restarted and nothing is left to take. Two
        // grants of 3 globes make 6.
        TakePrestige(home, level: 1);
        TakePrestige(friend, level: 2);
        TakePrestige(home, level: null);
        Assert.Equal((globes + 6, 2), (CurrencyGlobe.Globes, Level.PrestigeLevel));

        static async Task WinLastLeagueAsync(TestBackend server)
        {
            string key = $"auth-{GameState.Instance.UserIdFromServer}-{GameState.Instance.Password}";
            for (int stage = 1; stage <= LeagueDataController.MaxStage; stage++)
            {
                // Points go straight to the server, so the client sees none of these seasons and
                // no popups have to be closed.
                server.Book(key, 5000);
                server.EndSeason();
            }
            // Without this the game would receive the results at its next contact and pay them,
            // besides the prestige that is under test.
            await server.TakeResultsAsync(key);
        }

        // A level of null means that no prestige may be on offer; otherwise it is the level
        // expected after taking it.
        void TakePrestige(TestBackend server, int? level)
        {
            game.Restart(server);
            game.Settle();
            Assert.Equal(level is not null, League.CanFinishLeague);
            if (level is null)
                return;
            League.FinishLeague();
            game.Until(() => Level.PrestigeLevel == level);
            // The ladder must have started again before the game moves to another server, since
            // the last visit relies on it.
            game.Until(static () => League.CurrentPlayerStage == 1);
        }
    }

    [Fact]
    public async Task A_player_brings_his_face_along_to_a_friends_server()
    {
        await using var home = await TestBackend.StartAsync();
        await using var friend = await TestBackend.StartAsync();
        using var game = new OnlineGame(home);
        // Takes the portrait after the one that would be chosen for ID 1001, wrapping at the end,
        // so a match can't come from the default. With 8 portraits and a default of 7 it is 0.
        int face = (PlayerPortraits.Choose("1001") + 1) % PlayerPortraits.Count;
        Preferences.Set("Portrait", face);
        SaveController.Instance.Save();
        // The rival registers first and takes ID 1000, which leaves 1001 for the player. His ID
        // therefore changes between the servers while his face must not.
        var ada = friend.AddRival("ADA", 10);

        game.Restart(friend);
        game.Settle();

        Assert.Equal(("1001", face), (GameState.Instance.UserIdFromServer, PlayerPortraits.Own));
        var rows = (await ada.FetchLeagueAsync())["chunk"]!["scores"]!.AsArray();
        Assert.Equal(face, (int?)rows.Single(static row => (int?)row!["userId"] == 1001)!["portrait"]);
    }

    [Fact]
    public async Task The_league_screen_asks_for_the_result_until_the_server_has_ended_the_season_too()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        League.SetSeenLeagueStartCutscene(true);
        MainUIController.Instance.OpenLeague();
        game.Advance(0.5);
        game.Settle();
        int requests = server.Count("GET /league");

        // For the client 25 hours have passed and the season is over, while the server's clock has
        // not moved. The client asks, gets no result, and has to keep asking.
        DeviceClock.Provider = new FakeTimeProvider(DateTimeOffset.UtcNow.AddHours(25));
        TimeController.Instance.ApplyServerTime(DeviceClock.UtcNow);
        game.Until(() => server.Count("GET /league") > requests);
        game.Settle();
        Assert.Equal("Ends in 0", MenuWorld.Find<UILeagueInfo>().TextLeagueTimer.Value);

        server.EndSeason();
        game.Advance(5);
        game.Until(static () => Popup == FeedbackScreen.LeagueCutScene);
    }

    [Fact]
    public async Task A_gift_and_a_result_at_the_start_are_shown_one_after_the_other()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        int gold = CurrencyGold.Gold;
        server.Give("REX_1000", "gold", 100);
        server.EndSeason();

        game.Restart(server);
        // Waits for both parts, the popups and the gold, because gift and result arrive in
        // separate answers and in no fixed order.
        game.Watch(() => game.Popups.Count >= 3 && CurrencyGold.Gold != gold);

        Assert.Single(game.Popups, FeedbackScreen.RewardResult);
        int scene = game.Popups.IndexOf(FeedbackScreen.LeagueCutScene);
        // The cutscene and the division popup belong together, so the gift's popup may come before
        // or after the pair but not between them.
        Assert.Equal(FeedbackScreen.LeagueDivision, game.Popups[scene + 1]);
        // The season ended without any points booked, so the player stays on stage 1.
        Assert.Equal((gold + 100, 1), (CurrencyGold.Gold, League.CurrentPlayerStage));
    }

    /// <summary>
    /// Throws random faults, clicks, requests and kills at the client while six seasons end and six
    /// gifts are given, then checks that the totals are exact.
    /// </summary>
    [Fact]
    public async Task Lost_answers_and_kills_at_any_moment_cost_no_gift_or_reward_and_pay_none_twice()
    {
        const int kills = 6;
        // None and LostAnswer are listed twice, so each is drawn in a third of the cases on
        // average, Down and Forbidden in a sixth.
        Fault[] faults = [Fault.None, Fault.None, Fault.LostAnswer, Fault.LostAnswer, Fault.Down, Fault.Forbidden];
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        string key = $"auth-1000-{GameState.Instance.Password}";
        var (gold, rubies) = (CurrencyGold.Gold, CurrencyRuby.Rubies);
        // The fixed seed repeats the same choices in each run. The moment at which an answer
        // arrives still varies, as the server works in real time.
        var random = new Random(1);
        for (int kill = 0; kill < kills; kill++)
        {
            // Goes past the proxy, so the points count whatever fault was set last.
            server.Book(key, 5000);
            server.EndSeason();
            // The gifts are 1, 2, 4, 8, 16 and 32 gold. One lost or doubled gift changes the sum
            // by its own amount: without the third it would be 59 instead of 63.
            server.Give("REX_1000", "gold", 1 << kill);
            for (int frame = random.Next(60); frame > 0; frame--)
            {
                server.Fault = faults[random.Next(faults.Length)];
                if (random.Next(10) == 0)
                    League.UpdateLeagueData(true);
                if (random.Next(10) == 0)
                    OfferController.Instance.CheckFinishedOffers();
                if (Popup != FeedbackScreen.None && random.Next(3) == 0)
                    UIFeedbackController.Instance.CloseFeedbackScreen();
                // Sleeps up to 3 milliseconds of real time, so that answers come in at different
                // frames of the game.
                Thread.Sleep(random.Next(4));
                game.Advance(random.Next(2) == 0 ? 0.04 : 1);
            }
            server.Fault = Fault.None;
            game.Kill(server);
        }

        game.Settle();
        // Seven undisturbed rounds, one more than there were seasons, let the client fetch and
        // acknowledge whatever is still open.
        for (int reply = 0; reply <= kills; reply++)
        {
            League.UpdateLeagueData(true);
            OfferController.Instance.CheckFinishedOffers();
            game.Settle();
        }
        game.Watch(() => PendingLeagueResults.First is null && !DailyRewardController.Instance.IsShowingRewards);
        // One more start after everything was paid, to catch a reward that would be paid again
        // from the save.
        game.Restart(server);
        game.Settle();
        game.Advance(3);
        // (1 << 6) - 1 is 63 gold, and six first places at 3 rubies are 18.
        Assert.Equal((gold + (1 << kills) - 1, rubies + 3 * kills), (CurrencyGold.Gold, CurrencyRuby.Rubies));
    }

    [Fact]
    public void An_older_save_is_not_paid_again_for_what_it_never_named()
    {
        using var world = new GameWorld();
        // Leaves result 7 waiting in the save. The next two lines then remove the list of
        // acknowledgements and name 6 as the last one paid.
        Receive(7);
        // as an earlier version left them: one result paid, the next one waiting
        Preferences.Delete(PendingAcknowledgements.LeagueResults.Key);
        Preferences.Set("LastRewardReceivedLeagueId", "6");

        foreach (int group in (int[])[6, 7, 7, 8])
            Receive(group);

        // All three groups are acknowledged, each once, although 7 came twice more. Only 7 and 8
        // pay: 6 was paid before, and the third call finds nothing.
        Assert.Equal(["6", "7", "8"], PendingAcknowledgements.LeagueResults.Next);
        Assert.Equal([3, 3, 0], Enumerable.Range(0, 3).Select(_ => League.GetAndAddRankReward()));

        static void Receive(int group) =>
            League.ParseLeagueData(
                JSONObject.Parse($$"""{ "result": { "position": 1, "finalChunk": { "id": {{group}} } } }"""),
                fromServer: true
            );
    }

    [Fact]
    public void A_server_that_was_restored_from_a_backup_pays_no_season_again()
    {
        using var world = new GameWorld();
        Assert.Equal(3, Finish(7, 1000));

        // Same group and same end time, so it is the same season: it pays 0. Group and end time
        // only identify a season together, as the last call reuses 7 with a new end and pays.
        Assert.Equal(0, Finish(7, 1000));
        Assert.Equal(3, Finish(8, 2000));
        Assert.Equal(3, Finish(7, 3000)); // of a new database, which numbers its groups anew

        static int Finish(int group, int end)
        {
            League.ParseLeagueData(
                JSONObject.Parse(
                    $$"""{ "result": { "position": 1, "finalChunk": { "id": {{group}}, "endTime": {{end}} } } }"""
                ),
                fromServer: true
            );
            string[] named = PendingAcknowledgements.LeagueResults.Next;
            // The result is named to the server even when it pays nothing. Confirming it empties
            // the list, so the next call finds just its own group there.
            Assert.Equal([$"{group}"], named);
            PendingAcknowledgements.LeagueResults.Confirm(named);
            return League.GetAndAddRankReward();
        }
    }

    [Fact]
    public async Task A_cached_league_is_replayed_while_it_is_fresh()
    {
        await using var server = await TestBackend.StartAsync(CacheLeague);
        using var game = new OnlineGame(server);
        SaveController.Instance.LoadSaveRefresh();
        int updates = 0;
        LeagueDataController.OnLeagueDataUpdated += _ => updates++;

        League.UpdateLeagueData(false);
        // The update comes within the call itself and no request is under way, so the answer was
        // taken from the cache.
        Assert.Equal((1, false), (updates, Client.IsWaitingFor(RequestType.LoadLeagueData)));

        // Without its caching rule the league has to be fetched. The count of one request below
        // then belongs to this second call alone.
        Balancing.Instance.CachedServerResponses.Clear();
        League.UpdateLeagueData(false);
        game.Settle();
        Assert.Equal((2, 1), (updates, server.Count("GET /league?scoreUpdate=1")));
    }

    [Fact]
    public async Task A_season_can_end_while_the_new_ones_table_is_cached()
    {
        await using var server = await TestBackend.StartAsync(CacheLeague);
        using var game = new OnlineGame(server);
        server.EndSeason();
        // The second request is made when the first has already brought an answer that the rule
        // lets the client cache. Neither may lead to a warning.
        for (int request = 1; request <= 2; request++)
        {
            League.UpdateLeagueData(true);
            game.Settle();
        }
        game.Watch(static () => PendingLeagueResults.First is null);

        Assert.Empty(game.Warnings);
    }

    /// <summary>
    /// Given to TestBackend as its tune step, so the rule is in the tuning file before the server
    /// reads it. It keeps a league answer for 3600 seconds, longer than these tests let pass.
    /// </summary>
    private static void CacheLeague(JSONObject tuning) =>
        tuning["CachedServerResponses"] = JSONObject.Parse(
            """[{"RequestType":35,"RequestMethodeType":1,"cacheDurationInSeconds":3600}]"""
        );
}
