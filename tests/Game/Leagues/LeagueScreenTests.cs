/*
 * Plays the league through the menus of a running game and checks what the player sees and is
 * paid: table, podium, scenes, ladder, prestige and map. xUnit creates the class anew for each
 * case, so each starts with its own SavedGame and with the main screen open. A test hands in a
 * reply with Send or starts the bot league, lets time pass with game.Advance, and reads widgets
 * found through MenuWorld. The static properties look up their controller or widget on each
 * access, so they follow whatever is current at that moment.
 */
namespace Marchwyn.Tests.Game.Leagues;

using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tests.Game.Tutorial;
using Marchwyn.UI;
using Xunit;
using static LeagueReplies;

public sealed class LeagueScreenTests : IDisposable
{
    /// <summary>
    /// A field initializer runs before the constructor's body, so the game exists when ShowMenus
    /// reaches for its singletons.
    /// </summary>
    private readonly SavedGame game = new();

    public LeagueScreenTests() => ShowMenus();

    private static LeagueDataController League => LeagueDataController.Instance;
    private static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;
    private static UILeague Table => MenuWorld.Find<UILeague>();
    private static IReadOnlyList<SceneObject> Rows => Table.RectTransfromContent.Object.Children;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(3, 2, "P1 P2 P3 PromotionLine P4 RelegationLine P5 P6")]
    [InlineData(3, 3, "P1 P2 P3 PromotionLine RelegationLine P4 P5 P6")]
    [InlineData(0, 0, "P1 P2 P3 P4 P5 P6")]
    public void The_table_follows_the_zones(int advance, int stepDown, string expected)
    {
        // The table is opened with other zones first, so the second reply has to move the lines in
        // a table that is already on screen.
        Send(Group("1-2"), advance: 1, stepDown: 1);
        OpenLeague();

        Send(Group("1-2"), advance: advance, stepDown: stepDown);

        // The zone lines have no player entry and are listed by object name. Of six rows, advance
        // 3 puts a line below P3 and stepDown 2 one above P5; zeros draw neither. The names arrive
        // as P1_1 and are expected without the suffix.
        Assert.Equal(
            expected,
            string.Join(
                ' ',
                Rows.Select(static row => row.Get<UILeaguePlayerEntry>()?.PlayerNameText?.Value ?? row.Name)
            )
        );
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(10)]
    public void The_players_row_is_marked_and_in_view(int rank)
    {
        Send(Group("1-2", rows: 10, ownRank: rank));
        OpenLeague();

        // The background colour alone identifies the player's row, and Assert.Single also fails if
        // a second row has it.
        var own = Assert.Single(
            Table.Object.GetAllInChildren<UILeaguePlayerEntry>(),
            static row => row.ImageBackground?.Color == Table.PlayerColor
        );
        // Ten rows give rank 6 a score of 1000 * (10 + 1 - 6), expected as "5.000" with a dot
        // between the thousands.
        Assert.Equal(($"{rank}.", $"{11 - rank}.000"), (own.PlayerRankText?.Value, own.PlayerScoreText?.Value));
        var view = own.GetInParents<ScrollView>()!; // rows are in the table
        // The row's position is converted into the scroll view's space and must keep 60 units from
        // the upper and lower edge, so a row at the very rim does not count as in view.
        Assert.InRange(view.Object.ToLocal(own.Object.Position).Y, view.Rect.Min.Y + 60, view.Rect.Max.Y - 60);
    }

    [Fact]
    public void The_table_is_redrawn_only_when_scores_change_as_in_the_bot_league()
    {
        League.StartBotLeague();
        OpenLeague();
        var first = Rows[0];

        // A refresh that changes no score must leave the very same row object in place, which
        // Assert.Same checks by reference.
        League.RefreshBotLeague();
        Assert.Same(first, Rows[0]);
        League.UpdateLeagueScore(70);

        Assert.Equal("70", Rows[0].GetRequired<UILeaguePlayerEntry>().PlayerScoreText?.Value);
        Assert.Equal("Oak Bay", MenuWorld.Find<UILeagueRanking>().ArenaText.Value);

        // a rival keeps his points while the player earns none
        League.UpdateLeagueScore(1000);
        // ToArray takes the scores now; the bare query would run later and compare the new scores
        // with themselves.
        var scores = League.CurrentLeagueData.Scores.Select(static row => row.Score).ToArray();
        League.RefreshBotLeague();
        Assert.Equal(scores, League.CurrentLeagueData.Scores.Select(static row => row.Score));
        // and earns points of his own
        League.UpdateLeagueScore(20);
        // Rows are paired by position in the list, and the player's own 20 points are among the
        // ten gains.
        var gains = League.CurrentLeagueData.Scores.Select((row, rank) => row.Score - scores[rank]).Take(10).ToArray();
        Assert.All(gains, static gain => Assert.InRange(gain, 0, 60));
        // Skipping the player leaves nine rivals, who must not all gain the same amount.
        Assert.NotEqual(1, gains.Skip(1).Distinct().Count());

        Player.Instance.PlayerName = "Astrid";
        // Nothing refreshes the league after the renaming, so the row has to follow the name by
        // itself, in capitals.
        Assert.Equal("ASTRID", Rows[0].GetRequired<UILeaguePlayerEntry>().PlayerNameText?.Value);
    }

    [Fact]
    public void Everybody_among_the_first_has_a_face_of_his_own_and_the_player_keeps_his_on_another_server()
    {
        // This id differs from the one Send sets later, so the face read here belongs to the
        // player before he changes servers.
        GameState.Instance.UserIdFromServer = "1000";
        int own = PlayerPortraits.Own;
        League.StartBotLeague();
        AssertFacesDiffer();

        Send(Group("1-1", rows: 10, ownRank: 4));
        AssertFacesDiffer();

        void AssertFacesDiffer()
        {
            var faces = League.CurrentLeagueData.Scores.Select(static row =>
                PlayerPortraits.Choose(row.GetLeaguePlayer())
            );
            // Ten rows and the player's earlier face make eleven values. If the rows all differ
            // and one of them still has his face, ten distinct values remain.
            Assert.Equal(10, faces.Take(10).Append(own).Distinct().Count());
        }
    }

    [Fact]
    public void No_rival_in_the_bot_league_has_the_players_name()
    {
        Player.Instance.PlayerName = "Astrid";

        League.StartBotLeague();

        // Names are compared in capitals, as the table shows them, so a rival called "astrid"
        // would count as a duplicate of the player in the first row.
        var names = League.CurrentLeagueData.Scores.Select(static row => row.Username.ToUpperInvariant()).ToArray();
        Assert.Equal(("ASTRID", 100), (names[0], names.Distinct().Count()));
    }

    [Fact]
    public void The_dot_on_the_home_screen_tells_only_of_a_season_that_is_over()
    {
        bool IsLit()
        {
            // Each check lets 1.1 seconds pass first, so that the button can react to the latest
            // reply.
            game.Advance(1.1);
            return MenuWorld.Find<UIButtonNotificationLeague>().ImageNotifications[0].IsEnabled;
        }

        Assert.False(IsLit());
        Send(Group("1-2"));
        Assert.False(IsLit());
        Send(Group("1-2", secondsLeft: 0));
        Assert.True(IsLit());
    }

    [Fact]
    public void The_podium_shows_the_first_three_and_waits_for_missing_players()
    {
        Send(Group("2-1", rows: 2, ownRank: 2));
        OpenLeague();

        // Each tuple holds the name, bar fill, own marker, reward and whether the figure stands.
        // With only two rows, the third place keeps its reward of 1 but shows the waiting text and
        // no figure.
        Assert.Equal(
            [("P1", 1, false, "3", true), ("P2", 0.2f, true, "2", true), ("Waiting for players", 1, false, "1", false)],
            MenuWorld
                .Find<UILeagueRanking>()
                .LeagueEntries.Select(static cell =>
                    (
                        cell.PlayerNameText?.Value,
                        cell.FillBarImage.Fill,
                        cell.OwnPlayerImage.IsEnabled,
                        cell.RankRewardText?.Value,
                        cell.Figure!.Object.IsActive // the podium has figures
                    )
                )
        );
        Assert.Equal("Ember Rock", Table.UiLeagueInfo.TextLeagueName.Value);
    }

    [Fact]
    public void The_bot_league_ends_on_the_ladder_when_its_countdown_runs_out()
    {
        // The duration must be set before the bot league starts, since the countdown checked below
        // begins at these 90 seconds.
        Balancing.Instance.BotLeagueDurationInSec = 90;
        League.StartBotLeague();
        OpenLeague();
        var timer = Table.UiLeagueInfo.TextLeagueTimer;
        Assert.Equal("Ends in 00:01:30", timer.Value);

        // The clock jumps to one second past the end, and the two seconds played afterwards give
        // the game frames in which to notice it.
        game.Clock.Advance(TimeSpan.FromSeconds(91));
        game.Advance(2);

        Assert.Equal("Promoted!", MenuWorld.Find<UIFeedbackLeagueDivision>().TextTitle.Value);
    }

    [Theory]
    [InlineData(7, 1)]
    [InlineData(6, 0)]
    public void A_new_season_is_presented_once_unless_it_is_almost_over(int secondsLeft, int expected)
    {
        int starts = 0;
        UICutSceneArena.OnLeagueStarted += () => starts++;
        // Seven seconds left is the shortest season here that is still presented; at six the scene
        // is skipped.
        Send(Group("1-1", secondsLeft: secondsLeft));

        // The OpenLeague helper of this class would mark the start scene as seen, so the
        // controller is called directly.
        MainUIController.Instance.OpenLeague();
        game.Advance(7);

        // No popup may be left in either case: the scene never opened, or it closed by itself
        // within the seven seconds.
        Assert.Equal((expected, FeedbackScreen.None), (starts, Popup));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_table_does_not_flash_up_before_a_new_season_is_presented(bool isWaitingForIt)
    {
        // The reply is there before the screen opens, or it comes half a second after.
        if (!isWaitingForIt)
            Send(Group("1-1", secondsLeft: 60));
        MainUIController.Instance.OpenLeague();
        if (isWaitingForIt)
        {
            game.Advance(0.5);
            Send(Group("1-1", secondsLeft: 60));
            game.Advance();
        }

        // Going frame by frame catches a table that is uncovered for a single frame before the
        // scene opens.
        for (; Popup == FeedbackScreen.None; game.Advance())
            Assert.All(NewPlayer.Shown<LeagueSeasonWatcher>(), static season => Assert.True(season.Cover.IsActive));
        // The covers get one more frame to go away once the scene is up.
        game.Advance();
        Assert.DoesNotContain(NewPlayer.Shown<LeagueSeasonWatcher>(), static season => season.Cover.IsActive);
    }

    [Fact]
    public void The_next_season_s_table_does_not_flash_up_before_the_scenes_between_the_seasons()
    {
        // Id 6 is also the id of the finished table in Result, so the season on screen is the one
        // that ends below.
        Send(Group("1-2", id: 6));
        OpenLeague();
        var cover = MenuWorld.Find<LeagueSeasonWatcher>().Cover;
        Assert.False(cover.IsActive);

        Send(Group("1-3"), result: Result("1-2", 2));
        // The result's scene, the ladder and the new season's scene follow one another, and the
        // table must stay covered in the gap before each scene.
        AssertCoveredUntilScene();

        WaitFor(FeedbackScreen.LeagueDivision);
        game.Advance(2);
        Tap(MenuWorld.Find<UIFeedbackLeagueDivision>().ButtonClose.Object);
        // The ladder needs a moment to close; while it is still the current popup, the loop below
        // would not run and the final check would fail.
        game.Advance(0.2);
        AssertCoveredUntilScene();

        void AssertCoveredUntilScene()
        {
            for (; Popup == FeedbackScreen.None; game.Advance())
                Assert.True(cover.IsActive);
            game.Advance();
            Assert.Equal((FeedbackScreen.LeagueCutScene, false), (Popup, cover.IsActive));
        }
    }

    [Fact]
    public void A_click_that_comes_too_late_for_the_season_s_scene_hits_nothing_beneath()
    {
        Send(Group("1-1", secondsLeft: 60));
        MainUIController.Instance.OpenLeague();
        WaitFor(FeedbackScreen.LeagueCutScene);
        // Nobody taps here, so the scene plays to its end and closes by itself.
        WaitFor(FeedbackScreen.None);
        var quests = NewPlayer.Shown<UIMainBarButton>().Single(static tab => tab.GetGameScreen() == GameScreen.Quest);

        // Right after the scene has closed, a tap meant for it must not reach the tab beneath. The
        // same tap works 0.6 seconds later.
        Tap(quests.Object);
        Assert.Equal(GameScreen.League, MenuWorld.Screen);
        game.Advance(0.6);
        Tap(quests.Object);
        Assert.Equal(GameScreen.Quest, MenuWorld.Screen);
    }

    [Fact]
    public void A_won_season_pays_in_its_scene_then_climbs_the_ladder_and_moves_on_the_map()
    {
        Send(Group("1-2", id: 6));
        // The pin gets time to settle on its island before its position is noted.
        game.Advance(3);
        var map = MenuWorld.Find<UIRoadMap>();
        var (pinBefore, rubies, sink) = (map.Pin.At, CurrencyRuby.Rubies, new RecordingSink());

        Send(Group("1-3"), result: Result("1-2", 2));
        // At 4.8 seconds the scene names the conquered island but has not paid; a second later the
        // two rubies for rank 2 are there.
        game.Advance(4.8);
        Assert.Equal("You have conquered\nWheatholm!", MenuWorld.Find<UICutSceneArena>().TextArenaResult.Value);
        Assert.Equal(rubies, CurrencyRuby.Rubies);
        game.Advance(1);
        Assert.Equal(rubies + 2, CurrencyRuby.Rubies);
        // Rank 2 of the six rows in the result scores 1000 * (6 + 1 - 2) = 5000.
        Assert.Equal(5000, sink.Single("leagueEnd").GetInt("userLeagueScore"));
        Assert.Equal(
            ["league:rubiesReward leagueRubiesReward TRADE LeagueFinished: Rubies PREMIUM 2 for Gold GRIND 0"],
            sink.Transactions
        );

        WaitFor(FeedbackScreen.LeagueDivision);
        var ladder = MenuWorld.Find<UIFeedbackLeagueDivision>();
        // Neither a tap on the close button nor going back may end the ladder before the avatar
        // has climbed from Step2 to Step3.
        Tap(ladder.ButtonClose.Object);
        UIFeedbackController.Instance.GoBack();
        Assert.Equal((FeedbackScreen.LeagueDivision, "Step2"), (Popup, ladder.PlayerAvatar.Object.Parent?.Name));
        game.Advance(1.6);
        Assert.Equal(("Step3", ladder.OffsetAvatar), (ladder.PlayerAvatar.Object.Parent?.Name, ladder.PlayerAvatar.At));
        Tap(ladder.ButtonClose.Object);

        WaitFor(FeedbackScreen.LeagueCutScene);
        game.Advance(5);
        // The pin waits while the table hides the map and sets off only once the table is closed.
        Assert.Equal(pinBefore, map.Pin.At);
        Tap(Table.Object.Child("Close"));
        game.Advance(3);
        Assert.InRange((map.Pin.At - map.Route.Islands[3].At).Length(), 0, 40);
        // Lists the islands without an active lock and stars the highlighted one: stages 0 to 3
        // are open, and the player is on 3.
        Assert.Equal(
            "0 1 2 3*",
            string.Join(
                ' ',
                map.Route.Islands.Select(static island => island.Object.GetRequired<UIRoadMapIsland>())
                    .Where(static island => island.LockObject is not { IsActive: true })
                    .Select(static island => $"{island.Stage}{(island.Highlight is { IsActive: true } ? "*" : "")}")
            )
        );
        // Ladder, second scene and map must not have paid again.
        Assert.Equal(rubies + 2, CurrencyRuby.Rubies);
    }

    [Theory]
    [InlineData(1, 2, 3)] // before the scene pays
    [InlineData(1, 6, 3)]
    [InlineData(5, 6, 0)]
    public void The_rank_reward_is_paid_once_when_the_game_is_killed_in_the_scene(int rank, int seconds, int reward)
    {
        // Rank 1 is worth 3 rubies and rank 5 none. The total is noted before the reply, so it
        // holds whether or not the scene has paid when the game is killed.
        int rubies = CurrencyRuby.Rubies;
        Send(Group("1-3"), result: Result("1-2", rank));
        game.Advance(seconds);
        Assert.Equal(FeedbackScreen.LeagueCutScene, Popup);

        // The first start makes up for a payment the killed scene still owed; the second shows
        // that it is not made twice.
        for (int start = 0; start < 2; start++)
        {
            Restart();
            game.Advance(2);
            // The scene may come back after a restart, and Continue ends it early.
            if (Popup == FeedbackScreen.LeagueCutScene)
                Tap(MenuWorld.Find<UICutSceneArena>().Object.Child("Continue"));
            game.Advance(0.5);
            Assert.Equal(rubies + reward, CurrencyRuby.Rubies);
            // A result that is still pending must have a popup to show it, or the player would
            // never get to it.
            Assert.False(League.CurrentLeagueData.HasResult && Popup == FeedbackScreen.None);
        }
    }

    [Theory]
    [InlineData(0)] // before the popup has raised the level
    [InlineData(1)]
    [InlineData(5)]
    public void Prestige_is_paid_once_when_the_game_is_killed_after_accepting(int seconds)
    {
        int globes = CurrencyGlobe.Globes;
        // Stage 10 is passed explicitly instead of being looked up from "3-3"; with it, the ladder
        // leads on to the prestige offer.
        Send(Group("3-3"), stage: 10, result: Result("3-3", 1));
        WaitFor(FeedbackScreen.LeagueDivision);
        game.Advance(2);
        Tap(MenuWorld.Find<UIFeedbackLeagueDivision>().ButtonClose.Object);
        WaitFor(FeedbackScreen.LeagueFinished);
        Assert.Equal("+3", MenuWorld.Find<UILeagueFinishedFeedback>().TextManaReward.Value);
        // Created only now, the sink records the transactions of the prestige without those of the
        // season before.
        var sink = new RecordingSink();
        AcceptPrestige();
        game.Advance(seconds);
        // The globes are booked as soon as the offer is accepted, even with no time played, while
        // the level follows within a second: 0 seconds give level 0, and 1 or 5 give level 1.
        Assert.Equal(
            ["league:globesReward leagueGlobesReward TRADE LeagueFinished: Globes PREMIUM 3 for Gold GRIND 0"],
            sink.Transactions
        );
        Assert.Equal(Math.Min(seconds, 1), Level.PrestigeLevel);

        // the backend still reports the last stage
        Restart();
        // The offer is opened and accepted a second time, which must neither pay again nor raise
        // the level beyond 1. After a kill at 0 seconds the level still has to arrive.
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.LeagueFinished);
        WaitFor(FeedbackScreen.LeagueFinished);
        AcceptPrestige();
        game.Advance(5);

        Assert.Equal((1, globes + 3, FeedbackScreen.None), (Level.PrestigeLevel, CurrencyGlobe.Globes, Popup));
        var avatar = MainUIController.Instance.PanelTopBar.GetInChildren<UIPrestigeLevel>();
        Assert.EndsWith("Prestige_01", avatar?.ImagePrestigeFrame.Sprite?.Name);
        // nothing is left to offer, so the tile leads to the table again
        OpenLeague();
        Assert.Equal((GameScreen.League, FeedbackScreen.None), (MainUIController.Instance.CurrentGameScreen, Popup));

        void AcceptPrestige() => Tap(MenuWorld.Find<UILeagueFinishedFeedback>().Object.FindDescendant("Ok"));
    }

    [Fact]
    public void A_champion_who_puts_off_his_prestige_comes_to_his_table_and_later_to_the_first_island()
    {
        Send(Group("3-3"), stage: 10, result: Result("3-3", 1));
        WaitFor(FeedbackScreen.LeagueDivision);
        Assert.Equal("The island is yours!", MenuWorld.Find<UIFeedbackLeagueDivision>().TextTitle.Value);
        game.Advance(2);
        Tap(MenuWorld.Find<UIFeedbackLeagueDivision>().ButtonClose.Object);
        WaitFor(FeedbackScreen.LeagueFinished);
        // Declining keeps him in his league, so the scene that follows names the island of 3-3
        // again.
        Tap(MenuWorld.Find<UILeagueFinishedFeedback>().Object.FindDescendant("Later"));
        WaitFor(FeedbackScreen.LeagueCutScene);
        Assert.Equal("Thunder Isle", MenuWorld.Find<UICutSceneArena>().TextArenaStarted.Value);

        // the next season is new, too, but he leaves it before he has seen it
        game.Advance(5);
        // Clearing the flag makes the start scene due again. Finishing the league must then raise
        // the prestige without playing that scene for the league he is leaving.
        League.SetSeenLeagueStartCutscene(false);
        League.FinishLeague();
        game.Advance(8);
        Assert.Equal((1, FeedbackScreen.None), (Level.PrestigeLevel, Popup));
        Send(Group("1-1"), stage: 1);
        WaitFor(FeedbackScreen.LeagueCutScene);
        Assert.Equal("Magic Forest", MenuWorld.Find<UICutSceneArena>().TextArenaStarted.Value);
    }

    [Fact]
    public void The_first_place_is_a_victory_also_while_prestige_is_put_off()
    {
        // Result sets this to true for the first three places, so it is overwritten to get a
        // winner who does not advance.
        var result = Result("3-3", 1);
        result["advances"] = false;

        Send(Group("3-3"), stage: 10, advance: 0, stepDown: 0, result);
        WaitFor(FeedbackScreen.LeagueCutScene);

        Assert.True(MenuWorld.Find<UICutSceneArena>().GoLeagueSuccessful.IsActive);
        WaitFor(FeedbackScreen.LeagueDivision);
        Assert.Equal("The island is yours!", MenuWorld.Find<UIFeedbackLeagueDivision>().TextTitle.Value);
    }

    [Fact]
    public void Who_neither_rises_nor_falls_holds_his_ground()
    {
        // Fifth place is not among the three that advance, and the next group is in the same
        // league, 1-2, so he stays where he was.
        Send(Group("1-2"), result: Result("1-2", 5));
        WaitFor(FeedbackScreen.LeagueDivision);

        Assert.Equal("You hold your ground", MenuWorld.Find<UIFeedbackLeagueDivision>().TextTitle.Value);
    }

    [Fact]
    public void The_map_zooms_with_the_play_panel_and_the_tour_visits_every_island()
    {
        var zoom = MenuWorld.Find<UIRoadMapZoom>();
        // With the play panel closed the map focuses on the player's island: 2-2 is stage 5, after
        // the three stages of 1-1 to 1-3. Opening the panel brings the scale back to 1.
        MainUIController.Instance.SetMainMenuPanel(false, false);
        Send(Group("2-2"));
        game.Advance(1);
        Assert.Equal(zoom.IslandFocusAnchorPositions[5], zoom.RectTransform.At);
        MainUIController.Instance.SetMainMenuPanel(true, false);
        game.Advance(1);
        Assert.Equal(1, zoom.RectTransform.Object.LocalScale.X);

        zoom.StartRoutine(zoom.PlayTutorialIslandAnimation());
        // The tour is a routine and needs these 16 seconds to reach the last island. Visited
        // islands stay highlighted, so all nine are found at the end.
        game.Advance(16);

        Assert.Equal(
            Enumerable.Range(1, 9),
            zoom.Object.GetAllInChildren<UIRoadMapIsland>()
                .Where(static island => island.Highlight is { IsActive: true })
                .Select(static island => island.Stage)
                .Order()
        );
    }

    [Fact]
    public void The_map_shows_the_name_of_the_players_island_after_a_match_too()
    {
        var zoom = MenuWorld.Find<UIRoadMapZoom>();
        Send(Group("1-1"));

        // Switching the map off and on stands for the return from a match. No frame is played
        // before the check, so the position must be set on activation.
        zoom.Object.SetActive(false);
        zoom.Object.SetActive(true);

        Assert.Equal(zoom.IslandNormalAnchorPositions[1], zoom.RectTransform.At);
        // Guards the check above, which would also pass if both positions were simply unset.
        Assert.NotEqual(default, zoom.RectTransform.At);
    }

    [Fact]
    public void The_level_badge_punches_at_a_level_up_and_its_bar_starts_again()
    {
        var badge = MenuWorld.Find<UILevel>();
        // One point short of the level, the badge must stay at its normal size.
        Level.AddXp(Level.GetRequiredXp() - 1);
        game.Advance(0.4);
        Assert.Equal(1, badge.ImageLevel.Object.LocalScale.X);

        // The first of the 11 points completes the level and the other 10 count towards the next
        // one.
        Level.AddXp(11);
        // The punch is caught in mid-swing, so this time depends on the length of the animation.
        game.Advance(0.44);

        Assert.True(badge.ImageLevel.Object.LocalScale.X > 1.3f);
        Assert.Equal(("2", $"10/{Level.GetRequiredXp()}"), (badge.TextLevel.Value, badge.TextXp.Value));
        Assert.Equal(Level.GetLevelProgress(), badge.ImageProgressBar.Fill, 3);
    }

    private static void ShowMenus()
    {
        LogoAnimationCanvas.Instance.Object.SetActive(false);
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    private void OpenLeague()
    {
        // Without this flag the season's start scene would open over the table. Tests call this
        // after Send, so that it applies to the season just received.
        League.SetSeenLeagueStartCutscene(true);
        game.Advance(1);
        Tap(MenuWorld.Find<UIMainMenuLeague>().Object);
        game.Advance(0.5);
    }

    /// <summary>
    /// Stands for a killed and reopened game: the constructor's way to the menus is repeated, then
    /// the league data is fetched again.
    /// </summary>
    private void Restart()
    {
        game.Restart();
        ShowMenus();
        League.RefreshLeagueData(true);
    }

    private void Tap(SceneObject? widget)
    {
        // A widget that was not found fails here, at the lookup's result, and not somewhere inside
        // the tap.
        Assert.NotNull(widget);
        MenuWorld.Tap(widget, () => game.Advance());
    }

    private void WaitFor(FeedbackScreen popup)
    {
        // Returns at once if the popup is already open, and otherwise gives up after 500 frames,
        // naming both the popup awaited and the one on screen.
        for (int frame = 0; Popup != popup; frame++)
        {
            Assert.True(frame < 500, $"{popup} does not come after {Popup}");
            game.Advance();
        }
    }
}
