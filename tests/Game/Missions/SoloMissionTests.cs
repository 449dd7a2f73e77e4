/*
 * Plays live missions in a whole offline match against bots and checks rules, display and results.
 * The constructor goes through the menus into a match, so each test starts on the battlefield in a
 * pause. A test usually starts a mission, which also stops the bots, makes it happen by kills,
 * touches or visits, and reads the display after a fixed or awaited time. Time passes only when
 * the world is advanced, which gives delays in the tests exact limits. Tests that need another
 * league or level store it, leave the match and enter again.
 */
namespace Marchwyn.Tests.Game.Missions;

using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.LiveMission.LiveMissionType;
using static Marchwyn.SwarmLogic.SwarmController;
using static Marchwyn.Tests.Game.Missions.MissionActions;
using static Marchwyn.UI.UIInGameTopBarPanelHandler;

/// <summary>Live missions in a real offline match against bots, with the real HUD.</summary>
public sealed class SoloMissionTests : IDisposable
{
    /// <summary>
    /// Answers each request with an empty JSON object, so the menus can be reached without a real
    /// backend.
    /// </summary>
    private readonly StubHttpServer server = new(static _ => "{}"u8.ToArray());
    private readonly GameWorld world = new(isStarting: true);

    public SoloMissionTests()
    {
        // Port and offline mode must be set before the world is advanced, as the game runs on
        // towards the menus from there.
        Multiplayer.Settings.Port = server.Port;
        GameServer.Ready = Task.CompletedTask;
        NetworkController.Instance.DebugOfflineMode = true;
        world.Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen, 4);
        EnterMatch();
    }

    public static TheoryData<LiveMissionType> Types => [.. Enum.GetValues<LiveMissionType>().Skip(1)];

    private static PanelAnimationState TopBar => Scenes.Find<UIInGameTopBarPanelHandler>()!.CurrentPanelAnimationState;

    /// <summary>
    /// The game ends before the server that answers it.
    /// </summary>
    public void Dispose()
    {
        world.Dispose();
        server.Dispose();
    }

    [Fact]
    public void A_match_is_three_missions_between_pauses_and_the_next_begins_at_nothing()
    {
        var events = new List<string>();
        var ticks = new List<int>();
        var types = new List<LiveMissionType>();
        Balancing.Instance.LiveMissionDelayBetweenMissions = 12;
        // Short missions keep the test quick, and only two types are left to choose from. As a
        // type doesn't follow itself, the third mission must be of the same type as the first.
        foreach (var data in Balancing.Instance.LiveMissionData)
            (data.DurationInSeconds, data.IsAvailable) = (3, data.LiveMissionType is GoldRush or CampRace);
        LiveMissionController.OnLiveMissionStarted += mission => types.Add(mission.LiveMissionType);
        LiveMissionController.OnLiveMissionCountdownStarted += () => events.Add("10");
        LiveMissionController.OnLiveMissionFinished += (name, id) => events.Add($"{name} {id}");
        LiveMissionController.OnLiveMissionTimerTicked += (left, _) => ticks.Add(left.Seconds);
        // the HUD announces the next mission with the first tick of a pause
        var isLastPause = new List<bool>();
        LiveMissionController.OnLiveMissionTimerTicked += (left, _) =>
        {
            // A mission lasts 3 seconds here, so the value 12 occurs only at the start of a pause.
            // There are four: before the first mission and after each of the three.
            if (left.Seconds == 12)
                isLastPause.Add(Controller.IsMatchOver);
        };
        Controller.StartNewRoundTimer(true);

        Until(() => Controller.IsMatchOver);

        Assert.Equal([false, false, false, true], isLastPause);
        Assert.Equal(["10", "Kein Sieger -1", "10", "Kein Sieger -1", "10", "Kein Sieger -1"], events);
        // One whole pause from 12 to 0 makes 13 ticks, and the mission from 3 to 0 makes 4 more,
        // 17 together.
        Assert.Equal([12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0, 3, 2, 1, 0], ticks.Take(17));
        Assert.True(types is [var first, var second, var third] && first != second && first == third);
        Assert.Equal([(1, 10, true), (2, 10, true), (3, 10, true)], Results());
        // Together 8.2 seconds. The match must be left between 7.8 and 8.2 seconds after its end,
        // neither sooner nor later.
        world.Advance(7.8);
        Assert.False(GameController.Instance.GameCanceled);
        world.Advance(0.4);
        Assert.True(GameController.Instance.GameCanceled);
        Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MatchResultLiveMission);
        // Three missions with 10 points each give the 30, and the results must still be there for
        // the result screen.
        Assert.Equal((30u, 3), (GameController.Instance.LeaguePointsToAddToUser, Results().Length));

        Scenes.Find<UIMatchResultScreen>()!.ActionOnContinue();
        // The second match must not inherit mission, results or count from the first.
        EnterMatch();
        Assert.Equal((None, 0), (Controller.GetCurrentLiveMissionType(), Results().Length));
        Assert.Equal("Mission 1 of 3", HudMatch.Read("mission"));
        Until(() => Controller.IsMissionRunning);

        static (int, int, bool)[] Results() =>
            [.. Controller.GetLiveMissionResults().Select(static r => (r.Id, r.LeaguePoints, r.UnlockedChest))];
    }

    [Theory]
    [MemberData(nameof(Types))]
    public void Each_mission_is_announced_can_be_won_and_pays_once(LiveMissionType type)
    {
        // The goat's mission is won by time, not by a target. Ten seconds outlast the 6.5 that
        // pass before Win, and keep the wait after it short.
        Controller.GetData(GoldenGoat).DurationInSeconds = 10;
        Start(type);
        world.Advance(1.5);
        Assert.Equal(PanelAnimationState.AnnouncerVisible, TopBar);
        Assert.DoesNotMatch(@"LiveMission|\[", HudMatch.Read("Heading", Announcer) + HudMatch.Read("Goal", Announcer));
        var overview = Scenes.Find<MissionOverviewLoading>()!.Object.GetAllInChildren<Image>(includeInactive: true);
        // An emblem without a sprite becomes "none", so it can't match an overview image that has
        // no sprite either.
        Assert.Contains(
            GetSprite(HudMatch.Find("Emblem", Announcer).GetRequired<Image>()) ?? "none",
            overview.Select(GetSprite)
        );
        // The status differs by type: the armies still alive out of eight, a call that ends in an
        // exclamation mark, or the points so far out of the target.
        Assert.Matches(
            type switch
            {
                LastManStanding => "^8/8$",
                GoldenGoat => "!$",
                _ => $"^0/{Controller.GetCurrentLiveMissionData().TargetValue}$",
            },
            Status
        );
        world.Advance(5);
        Assert.Equal(PanelAnimationState.NormalVisible, TopBar);

        Win(type);
        // The mission is over already, so this second end must change nothing. The single result
        // below proves that it doesn't pay twice.
        Controller.FinishLiveMission(OwnId());
        world.Advance(1.5);

        var result = Assert.Single(Controller.GetLiveMissionResults());
        Assert.Equal((type, true, 50), (result.LiveMissionType, result.IsLocalWinner, result.LeaguePoints));
        Assert.True(HudMatch.Find("Own", Announcer).IsActive && TopBar == PanelAnimationState.AnnouncerVisible);
        Assert.Equal("hud/done", GetSprite(HudMatch.Find("Done1").GetRequired<Image>()));
        Assert.Equal("50", HudMatch.Read("Amount", HudMatch.Find("Points", GuiGame.Instance.Object)));
        Assert.DoesNotContain(Armies, static army => army.IsGoldenGoat);
        Assert.Contains(
            Own.GetSwarms()[0].GetBoids(),
            static soldier => soldier.LastAnimationCommand.SwarmAnimation == SwarmAnimation.Collect
        );
    }

    [Theory]
    [InlineData(4, "Level_01_VolcanoIsland")]
    [InlineData(7, "Level_03_ThunderIsland")]
    public void Every_mission_can_be_won_on_the_higher_leagues_islands(int stage, string island)
    {
        // Island and league are chosen on entering a match, so the stage is set between two
        // matches.
        LeaveMatch();
        EntryScene.SetStage(stage);
        EnterMatch();
        Assert.Equal(island, Scenes.LevelName);
        Controller.GetData(GoldenGoat).DurationInSeconds = 2;

        foreach (var type in Enum.GetValues<LiveMissionType>().Skip(1))
        {
            // The mission before may have beaten all the bots, and the next can be won properly
            // only against living ones.
            Until(static () => Armies.All(static army => army.IsAlive()));
            // Without this the match would be over after three missions, and the remaining types
            // would not be played.
            Controller.CurrentLiveMissionIndex.SetValue(0);
            Start(type);
            Win(type);

            var result = Controller.GetLiveMissionResults()[^1];
            Assert.Equal((type, true), (result.LiveMissionType, result.IsLocalWinner));
        }
    }

    [Fact]
    public void The_beaten_players_button_says_so_when_last_man_standing_begins_without_him()
    {
        StopBots();
        Kill(Own, Bots[0].GetGroupID());
        world.Advance(9);
        var label = Scenes.Find<UIKilledBy>()!.RespawnButtonText;
        Assert.Equal(Helpers.GetLocalizedString("Button.Respawn"), label.Value);

        Start(LastManStanding);

        Assert.Equal(Helpers.GetLocalizedString("KilledBy.Watch"), label.Value);
    }

    [Theory]
    [InlineData(LastManStanding, false)]
    [InlineData(KillerKing, true)]
    public void Who_is_beaten_just_before_a_mission_is_promised_a_return_only_if_it_allows_one(
        LiveMissionType type,
        bool returns
    )
    {
        StopBots();
        // With one type available, the next mission is certain, and the screen can already tell
        // whether it allows a return.
        Balancing.Instance.LiveMissionData.ForEach(data => data.IsAvailable = data.LiveMissionType == type);
        Kill(Own, Bots[0].GetGroupID());
        Until(GUIController.Instance.IsKillScreenActive);
        var screen = Scenes.Find<UIKilledBy>()!;
        Assert.Equal("Back in", screen.CountdownLabel.Value);

        // the mission begins in the middle of the countdown
        Balancing.Instance.LiveMissionDelayBetweenMissions = 2;
        Controller.StartNewRoundTimer(true);
        screen.ReInit();
        // Keeps each label once, in the order of appearance. Two entries therefore mean one change
        // of text, at the start of the mission.
        var labels = new List<string>();
        while (!screen.RespawnButton.IsInteractable)
        {
            if (!labels.Contains(screen.CountdownLabel.Value))
                labels.Add(screen.CountdownLabel.Value);
            world.Advance();
        }

        Assert.Equal(["Ready in", returns ? "Back in" : "Watch in"], labels);
        Assert.Equal(returns ? "Back to battle!" : "Watch the others", screen.RespawnButtonText.Value);
        Assert.Equal(!returns, HudMatch.Find("WhyOut", screen.Object).IsActive);
    }

    [Fact]
    public void The_announcer_of_what_a_beaten_player_missed_needs_no_bar_to_make_room()
    {
        StopBots();
        Kill(Own, Bots[0].GetGroupID());
        world.Advance(9);
        Start(KillerKing);
        var states = new List<PanelAnimationState>();
        // Listening starts only now, so the list holds what the return itself sets off and not the
        // mission's start.
        OnInGameTopBarStateChanged += states.Add;

        GUIController.Instance.StartRespawn();
        world.Advance(1.5);

        Assert.Equal(PanelAnimationState.AnnouncerVisible, TopBar);
        Assert.DoesNotContain(PanelAnimationState.NormalMoveOut, states);
    }

    [Theory]
    [InlineData(0)] // the last kill decides the mission
    [InlineData(6)]
    public void Who_is_beaten_when_the_last_mission_ends_still_sees_who_has_won(double secondsBefore)
    {
        // The index counts finished missions, so one less than the number in a match makes the
        // next mission the last.
        Controller.CurrentLiveMissionIndex.SetValue(LiveMissionController.MissionsPerMatch - 1);
        Start(KillerKing);
        int winner = Bots[0].GetGroupID();
        Kill(Own, winner);
        world.Advance(secondsBefore);

        Controller.FinishLiveMission(winner);
        // With a kill at the very end the announcement needs longer to be seen, so that case waits
        // 6 seconds instead of 3.
        world.Advance(secondsBefore > 0 ? 3 : 6);

        Assert.True(HudMatch.Find("Other", Announcer).IsActive && TopBar == PanelAnimationState.AnnouncerVisible);
    }

    [Fact]
    public void Who_is_beaten_just_before_the_match_ends_never_sees_the_empty_sea()
    {
        Controller.CurrentLiveMissionIndex.SetValue(LiveMissionController.MissionsPerMatch - 1);
        Start(KillerKing);
        Controller.FinishLiveMission(Bots[0].GetGroupID());
        // The match is left about eight seconds after its end. A death after 4.5 puts the kill
        // screen right into the change to the result screen.
        world.Advance(4.5);
        Kill(Own, Bots[0].GetGroupID());
        Until(static () => Scenes.LevelName == SceneNames.Empty);

        var cover = Scenes.Find<UIBlackScreen>()!.CanvasGroup;
        // The check sits inside the condition, so it is made at each step and not just at the end.
        // A single step with a cover that isn't full fails the test.
        Until(() =>
        {
            Assert.Equal(1, cover.Alpha);
            return MainUIController.Instance.CurrentGameScreen == GameScreen.MatchResultLiveMission;
        });
    }

    [Theory]
    [InlineData(MineMarathon, HitByType.BombByRangeAttack, false, 1)]
    [InlineData(MineMarathon, HitByType.RangeAttack, false, 0)]
    [InlineData(MineMarathon, HitByType.Bomb, true, 0)]
    [InlineData(ArrowFestival, HitByType.Bomb, false, 0)]
    [InlineData(KillerKing, HitByType.Bomb, true, 1)]
    public void A_kill_counts_by_its_weapon(LiveMissionType type, HitByType weapon, bool isSuicide, int score)
    {
        Start(type);
        // For a suicide the victim is named as its own killer. Otherwise the second bot gets the
        // credit.
        int killer = Bots[isSuicide ? 0 : 1].GetGroupID();

        Kill(Bots[0], killer, weapon);

        Assert.Equal(score, ScoreOf(killer));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_beaten_player_watches_the_last_men_and_returns_with_the_end(bool isLastVictim)
    {
        Start(LastManStanding);
        var winner = Bots[0];
        // In one case the player falls first and watches. In the other he goes straight to the
        // loop below, where he is the last to fall.
        if (!isLastVictim)
        {
            Kill(Own, winner.GetGroupID());
            world.Advance(9);
            GUIController.Instance.StartRespawn();
            world.Advance(1);
            // One of eight armies is out, and the camera has gone to the first bot. The button
            // moves it on to the next one.
            Assert.Equal((false, "7/8", winner), (Own.IsAlive(), Status, CameraController.Instance.FollowSwarmTarget));
            var button = HudMatch.Find("Spectate");
            Assert.True(button.IsActive);
            button.GetRequired<Button>().Press();
            Assert.Equal(Bots[1], CameraController.Instance.FollowSwarmTarget);
        }

        // False sorts before true, so the player's own army comes last. The winner and an army
        // that is already beaten are passed over.
        foreach (var army in Armies.Reverse().OrderBy(static army => army.IsMine()))
        {
            if (army != winner && army.IsAlive())
                Kill(army, winner.GetGroupID());
        }
        world.Advance(4);

        Assert.All(Armies, static army => Assert.True(army.IsAlive()));
        Assert.All(Bots, static bot => Assert.Equal(AiVision.AiStatus.On, bot.AiVision!.Status));
        Assert.Equal(Own, CameraController.Instance.FollowSwarmTarget);
        Assert.False(GUIController.Instance.IsKillScreenActive() || HudMatch.Find("Spectate").IsActive);
        Assert.Equal(PanelAnimationState.AnnouncerVisible, TopBar);
        Assert.Equal(Helpers.GetPlayerNameWithoutId(winner.GetPlayerName()), HudMatch.Read("OtherName"));
        // The player didn't win, so the mission's place in the row shows the sign for missed.
        Assert.Equal("hud/missed", GetSprite(HudMatch.Find("Done1").GetRequired<Image>()));
    }

    [Theory]
    [InlineData(2, "Your army returns after Last Man Standing!")]
    [InlineData(3, "The battle ends with Last Man Standing!")]
    public void Who_is_out_reads_what_comes_after_the_mission(int mission, string expected)
    {
        StopBots();
        // Mission 2 means that one is finished, and after it the battle goes on. Mission 3 is the
        // last, so no return can be promised.
        Controller.CurrentLiveMissionIndex.SetValue(mission - 1);
        Start(LastManStanding);
        Kill(Own, Bots[0].GetGroupID());
        Until(GUIController.Instance.IsKillScreenActive);
        Assert.Equal(expected, HudMatch.Read("WhyOut", GUIController.Instance.PanelKilledBy));

        GUIController.Instance.StartRespawn();
        world.Advance(1);
        Assert.Equal(expected, HudMatch.Read("WhyOut", HudMatch.Find("Spectate")));
    }

    [Fact]
    public void The_leave_dialog_outlasts_the_mission_that_brings_the_army_back()
    {
        Start(LastManStanding);
        GUIController.Instance.ShowLeaveGame();
        Kill(Own, Bots[0].GetGroupID());
        world.Advance(9);
        // The player falls while the dialog is open, so both panels are there. The end of the
        // mission may close only the kill screen.
        Assert.True(GUIController.Instance.IsKillScreenActive());

        Controller.FinishLiveMission(Bots[0].GetGroupID());
        world.Advance(4);

        var dialog = GUIController.Instance.PanelExitGame;
        Assert.Equal(
            (true, true, false, false),
            (Own.IsAlive(), dialog.IsActive, GUIController.Instance.IsKillScreenActive(), GuiGame.Instance.IsRunning)
        );
        // Until the dialog is answered the game's display stays halted, even though the army is
        // back.
        HudMatch.Find("Ok", dialog).GetRequired<Button>().Press();
        Assert.Equal((false, true), (dialog.IsActive, GuiGame.Instance.IsRunning));
    }

    [Fact]
    public void The_goat_never_goes_to_a_dead_army_and_its_carrier_gets_his_soldiers_back()
    {
        Start(GoldenGoat);
        var goat = (LiveMissionGoldenGoat)Controller.CurrentLiveMission;
        var (carrier, dead) = (Bots[0], Bots[1]);
        Controller.SendAnounceNewGoldenGoatPlayer(OwnId());
        Assert.Equal("Run!", Status);
        // An unusual number, so that the soldiers returned at the end can't be mistaken for a
        // default size. The update passes it on before the army becomes the goat.
        carrier.GetSwarms()[0].BoidCount = 77;
        carrier.UpdateGroup(NetworkSwarmGroup.RequestType.Update, false);
        Own.SendGoldenGoatCollision(OwnId(), carrier.GetGroupID());
        int size = carrier.GetSwarms()[0].BoidCount;
        // An attack worth 30 soldiers must leave the goat's size as it is.
        carrier.SendAttackSuccess(carrier.GetGroupID(), 30, HitByType.RangeAttack);
        Assert.Equal(size, carrier.GetSwarms()[0].BoidCount);
        Kill(dead, OwnId());

        // The touch names a beaten army. The goat must go to a living one instead, but not stay
        // with its carrier, who gets his 77 soldiers back.
        carrier.SendGoldenGoatCollision(carrier.GetGroupID(), dead.GetGroupID());

        var next = Assert.Single(Armies, static army => army.IsGoldenGoat);
        Assert.True(next.IsAlive() && next != carrier && next.GetGroupID() == goat.CurrentGoldGoatPlayerId);
        Assert.Equal(77, carrier.GetSwarms()[0].BoidCount);
    }

    [Fact]
    public void A_beaten_carrier_returns_as_the_goat_when_nobody_could_take_it()
    {
        Start(GoldenGoat);
        Controller.SendAnounceNewGoldenGoatPlayer(OwnId());
        foreach (var bot in Bots)
            Kill(bot, OwnId());

        // All the bots are beaten by now, so nobody can take the goat when its carrier falls, and
        // it has to wait for his return.
        Kill(Own, OwnId());
        Own.Respawn(false, false);
        world.Advance(1.2);

        Assert.Equal([Own], Armies.Where(static army => army.IsGoldenGoat));
        Assert.Equal(SwarmState.GoldenGoat, Own.GetSwarms()[0].CurrentSwarmState);
    }

    [Fact]
    public void The_bomb_button_cools_down_between_two_bombs()
    {
        Start(MineMarathon);
        world.Advance(1);
        var button = HudMatch.Find("MissionBomb").GetRequired<Button>();
        Assert.True(button.Object.IsActive);

        button.Press();
        // After 4.5 seconds less than one is left, and after 5.2 the button works again, so the
        // cooldown ends between the two.
        world.Advance(4.5);
        Assert.False(button.IsInteractable);
        Assert.StartsWith("0.", HudMatch.Read("BombSeconds"), StringComparison.Ordinal);
        world.Advance(0.7);
        Assert.True(button.IsInteractable);
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void Only_new_players_get_markers_on_their_enemies(int level, bool isShown)
    {
        // The level is stored before the match is entered again, so the new match begins with it.
        // Level 3 still gets markers, level 4 doesn't.
        Preferences.Set(nameof(Level.PlayerLevel), level);
        LeaveMatch();
        EnterMatch();
        Start(KillerKing);

        Assert.Equal((isShown, false), (HasMarker(Bots[0]), HasMarker(Own)));
        // An end without a winner is enough to take the markers away.
        Controller.FinishLiveMission(-1);
        Assert.False(HasMarker(Bots[0]));

        static bool HasMarker(SwarmGroupController army) =>
            army.GetSwarms()[0].Object.GetInChildren<LiveMissionHelper>()!.IsShown;
    }

    private static SceneObject Announcer => Scenes.Find<UILiveMissionAnnouncer>()!.Object;

    private static string Status => HudMatch.Read("Score", HudMatch.Find("Status", GuiGame.Instance.Object));

    private static string? GetSprite(Image image) => image.Sprite?.Name;

    /// <summary>
    /// The bots are stopped first, so that none of them scores or falls before the test acts.
    /// </summary>
    private static void Start(LiveMissionType type)
    {
        StopBots();
        Controller.SendOnLiveMissionStarted(type);
    }

    /// <summary>Wins by the events of real play: kills, a touch, coins and conquests.</summary>
    private void Win(LiveMissionType type)
    {
        // Exactly one goat is expected. If it is a bot, it touches the player's army, which then
        // only has to keep the goat until the time is up.
        if (type == GoldenGoat && Armies.Single(static army => army.IsGoldenGoat) is { } goat && goat != Own)
            goat.SendGoldenGoatCollision(goat.GetGroupID(), OwnId());
        if (type == GoldRush)
            Visit([.. BattlefieldInfo.Instance.Coins], 2);
        else if (Controller.CurrentLiveMission is KillMission or LiveMissionLastManStanding)
        {
            // Ends as soon as the mission does, so no more bots fall than the target asks for.
            foreach (var bot in Bots.TakeWhile(static _ => Controller.IsMissionRunning))
                Kill(bot, OwnId(), WeaponOf(type));
        }
        else if (Controller.CurrentLiveMission is TargetMission mission)
            Visit([.. mission.GetTargets()], 12);
        Until(static () => !Controller.IsMissionRunning);
    }

    /// <summary>Puts the army on one place after the other, until it scores or has nothing to give.</summary>
    private void Visit(Component[] places, float maxSeconds)
    {
        foreach (var place in places.TakeWhile(static _ => Controller.IsMissionRunning))
        {
            // Time is counted from the arrival at each place. The army is made invincible, so that
            // nothing there can beat it while it waits.
            var (score, end) = (ScoreOf(OwnId()), Time.Now + maxSeconds);
            Own.GetSwarms()[0].SetPosition(place.Object.Position);
            Own.GetSwarms()[0].SetInvincible(20);
            Until(() => !Controller.IsMissionRunning || ScoreOf(OwnId()) > score || Time.Now > end);
        }
    }

    /// <summary>
    /// The way out leads over the result screen, which has to be confirmed before another match can
    /// be entered.
    /// </summary>
    private void LeaveMatch()
    {
        GameController.Instance.CancelGame(true, true);
        Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MatchResultLiveMission);
        Scenes.Find<UIMatchResultScreen>()!.ActionOnContinue();
    }

    private void EnterMatch()
    {
        world.Advance(1);
        NetworkController.Instance.StartBattle("");
        Until(GameClients.IsInBattle);
        world.Advance(1);
    }

    private void Until(Func<bool> condition)
    {
        // The condition is asked before each step, so one that is already true costs no game time.
        // After 3250 steps the wait fails instead of running forever.
        for (int step = 0; !condition(); step++)
        {
            Assert.True(step < 130 * 25, "it did not happen");
            world.Advance();
        }
    }
}
