/*
 * Plays matches against a server that runs inside the test process, to check the way from the
 * menus into a battle and back. InitializeAsync starts the server and warms it up before it
 * creates the MenuWorld that connects to the same port; DisposeAsync takes both down in the
 * opposite order. A typical test taps Play, waits with Until for the battle screen, and returns by
 * LeaveMatch. StartCountdown stops earlier, as soon as the room has its timer, for tests that
 * interrupt the entry, and AssertBattleWithOneOwnArmy then checks that a sound match came of it.
 */
namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.Tests.Game.Leagues;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class MatchEntryTests : IAsyncLifetime
{
    /// <summary>
    /// Chosen once per test case and handed to both server and world, which have to agree on it.
    /// </summary>
    private readonly int port = Ports.Free();
    private Microsoft.AspNetCore.Builder.WebApplication server;
    private MenuWorld world;

    public async ValueTask InitializeAsync()
    {
        server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        await TestServers.WarmUpAsync(port);
        // Comes last, since the world needs a server that already answers.
        world = new MenuWorld(port);
    }

    public async ValueTask DisposeAsync()
    {
        // The client goes before its server, so it does not see the connection break.
        world.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public void The_way_into_a_match_is_told_step_by_step()
    {
        var events = new List<string>();
        double initialized = 0,
            started = 0;
        NetworkController.OnPrepareToConnectToRoom += () => events.Add("prepare");
        GUIController.OnGameUILoaded += () => events.Add("hud");
        // Assigning a tuple lets a single expression note the time and record the step; the
        // discard swallows the result of Record.
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized += () => (initialized, _) = (Time.Now, Record("room"));
        LogoAnimationCanvas.OnMatchCountdownStarted += () => (started, _) = (Time.Now, Record("countdown"));
        MainUIController.OnGameScreenChanged += screen => events.Add($"{screen}");
        // Also records whether the player's army exists at that moment. "ended False True" means
        // that the countdown was not one after a respawn and that the army was there.
        LogoAnimationCanvas.OnMatchCountdownEnded += afterRespawn =>
            events.Add($"ended {afterRespawn} {SwarmGroupController.Instance.Exists()}");
        GUIController.OnShowInGameUI += _ => events.Add("buttons");
        // Returns a value only so that it can stand in the tuples above.
        bool Record(string step)
        {
            events.Add(step);
            return true;
        }

        Assert.False(World.Current.RunsMinimised);
        world.Tap("panelMain/Play");
        world.Advance(0.1);
        // the match doesn't wait for a player who is looking elsewhere
        Assert.True(World.Current.RunsMinimised);
        world.Until(GameScreen.Battle);
        world.Advance(0.1);
        Assert.True(World.Current.RunsMinimised);

        // Compares the whole sequence, so an event that is missing, doubled or out of order fails
        // the test.
        Assert.Equal(
            ["prepare", "Loading", "hud", "room", "countdown", "Battle", "buttons", "ended False True"],
            events
        );
        // The countdown begins one second after the room has set its timer, give or take 0.05
        // seconds.
        Assert.Equal(1, started - initialized, 0.05);
        Assert.True(TimeController.Instance.IsGameRunning);
        // the overlay is gone and no longer blocks taps
        world.Advance(1);
        // A pointer at rest in the middle would still be over a widget if the overlay lingered
        // there.
        World.Current.Input.MovePointer(World.Current.Input.ScreenSize / 2);
        world.Advance();
        Assert.False(Widgets.IsPointerOver);
        // nor does the mark of the empty power-up slot
        World.Current.Input.MovePointer(Widgets.ToScreen(HudMatch.Find("PotionWheel").Position));
        world.Advance();
        Assert.False(Widgets.IsPointerOver);
    }

    [Fact]
    public void Each_card_that_the_match_may_break_is_asked_about_before_it()
    {
        var equipped = SkillCardController.Instance.GetCurrentSelectedSkillCards();
        // Leaves each card worn enough to be asked about, scaled by its own cost per use. No card
        // is repaired, so the questions have to come again before the second match.
        equipped.ForEach(static card => card.Health = 8 * card.UsageCost);
        for (int match = 0; match < 2; match++)
        {
            world.Tap("panelMain/Play");
            foreach (var card in equipped)
            {
                world.Advance(1);
                Assert.Contains(Texts.Get(card.TitleTerm), MenuWorld.Find<UIAskForRepair>().DescText.Value);
                // Declining the repair does not stop the entry: it leads to the question about the
                // next card, and after the last one into the match.
                world.Tap("Buttons/Cancel");
            }
            world.Until(GameScreen.Battle);
            world.Advance(1);
            world.LeaveMatch();
        }
    }

    /// <summary>
    /// The upgrade of 1050 uses up a copy. With one copy nothing stays that a match could break;
    /// with two, one stays in the slot and is asked about. Card 1053 keeps its copy, so one is
    /// enough.
    /// </summary>
    [Theory]
    [InlineData(1050, 1, false)]
    [InlineData(1050, 2, true)] // the match can break the copy that stays
    [InlineData(1053, 1, true)] // an epic card's upgrade only adds a copy
    public void A_worn_card_in_upgrade_is_only_asked_about_if_it_stays(int id, int copies, bool isAskedAbout)
    {
        var cards = SkillCardController.Instance;
        var card = cards.GetSkillDataById(id);
        // Takes the sword out of the selection first, to make room for the card under test.
        cards.ReplaceSkillFromSelection(ActiveSkillType.Sword, 0);
        (card.Amount, card.Health) = (copies, 20);
        cards.AddSkillToSelection(card);
        SaveController.Commit(card.StartSkillUpgrade);

        world.Tap("panelMain/Play");
        world.Advance(0.3);

        Assert.Equal(isAskedAbout, UIFeedbackController.Instance.IsAnyFeedbackScreenOpen());
        // Asks the controller directly as well: it names the very card, or null if there is
        // nothing to repair.
        Assert.Equal(isAskedAbout ? card : null, cards.CheckForRepairEquipdSkills(onlySelected: false));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_upgrade_and_a_rental_that_run_out_during_a_match_end_after_it(bool withFriends)
    {
        var (cards, nation) = (SkillCardController.Instance, Player.Instance.CurrentNation);
        var (sword, hero) = (cards.GetSkillDataById(1050), nation.GetHeroByID(Hero.HeroIds.Vikings_Bjoern));
        sword.Amount = 1;
        hero.SetActiveHeroSkillDataId(cards.GetHeroSkillDataByHeroId(hero.Id, 1).ID);
        nation.SetCurrentHero(hero);
        world.Tap("panelMain/Play");
        // The upgrade starts only after the tap on Play, so no question about it can hold up the
        // entry.
        SaveController.Commit(sword.StartSkillUpgrade);
        // Moving the start back by the full duration makes the upgrade due at once; the hero's
        // rental is aged by five days in the same way.
        sword.UpgradeStartTime -= sword.UpgradeDuration;
        nation.HeroTimer.StartTime -= TimeSpan.FromDays(5);

        world.Until(GameScreen.Battle);
        world.Advance(3);
        // Sword and hero skill are still in the match, although the time of both has run out by
        // now.
        Assert.Equal("w:Dragon e:Sword r:ProtectiveShield", SkillButtonTests.Layout);
        if (withFriends)
        {
            // Asks for a room named like the present one, so that the friends' way out of a match
            // is taken instead of the usual one.
            NetworkController.Instance.RequestedCode = Multiplayer.Client.Room.Name;
            GameController.Instance.CancelGame(true, false);
            world.Until(GameScreen.MainScreen);
            world.Advance(1.2);
        }
        else
            world.LeaveMatch();

        Assert.Equal(Hero.HeroIds.None, nation.GetCurrentHero().Id);
        // The match still counts as one use of the hero, even though he has left the army by then.
        Assert.Equal(new HeroUsage((int)hero.Id, 1), PlayerStats.Instance.GetHeroTimeUsageList()[0]);
        // The slot of the sword is empty, shown as 0, because its only copy went into the upgrade.
        // The next assertion finds that copy as card 1051.
        Assert.Equal([1040, 0], cards.GetCurrentSelectedSkillIds());
        Assert.Equal((0, 1, 1), (sword.Amount, cards.GetSkillDataById(1051).Amount, cards.FinishedUpgradeCount));
        Assert.True(MenuWorld.Find<UIMainMenuSkills>().NotificationObject.IsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void News_that_comes_on_the_way_into_a_match_waits_for_the_menus(bool isReward)
    {
        world.Tap("panelMain/Play");
        // Both kinds of news arrive before any time has passed since the tap, while the menus are
        // still there to show them.
        if (isReward)
            DailyRewardController.GiveUserReward(RewardType.Gold, 10, autoRedirectToScreen: false);
        else
            LeagueReplies.Send(LeagueReplies.Group("1-3"), result: LeagueReplies.Result("1-2", 1));
        world.Until(GameScreen.Battle);
        world.Advance(1);

        Assert.False(UIFeedbackController.Instance.IsAnyFeedbackScreenOpen());
    }

    /// <summary>
    /// The delays place Escape at different moments between the tap and the change of screens: at
    /// once, in the middle and late.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.2)]
    [InlineData(0.44)]
    public void A_popup_that_is_opened_in_a_hurry_does_not_cover_the_match(double secondsAfterPlay)
    {
        world.Tap("panelMain/Play");
        world.Advance(secondsAfterPlay);
        world.Press("Escape");
        world.Until(GameScreen.Battle);
        world.Advance(1);

        Assert.False(UIFeedbackController.Instance.IsAnyFeedbackScreenOpen());
    }

    [Fact]
    public void A_level_that_is_reached_on_the_way_into_a_match_is_celebrated_after_it()
    {
        Preferences.Set("PlayerLevel", 2);
        // Keeps the hero's lesson from following the celebration; only the popup matters here.
        TutorialController.Instance.HasPlayedHeroTutorial = true;
        world.Tap("panelMain/Play");
        world.Advance(0.2);
        Level.LevelUp();
        world.Until(GameScreen.Battle);
        world.Advance(1);
        // Busy would also cover a popup that is loading or queued, so this asks for more than that
        // none is visible.
        Assert.False(UIFeedbackController.Instance.IsBusy);

        world.LeaveMatch();

        Assert.Equal(FeedbackScreen.LevelUpUnlock, UIFeedbackController.Instance.CurrentFeedbackScreen);
        UIFeedbackController.Instance.CloseFeedbackScreen();
        world.Advance(1);
        // The level must not be celebrated a second time once its popup is closed.
        Assert.False(UIFeedbackController.Instance.IsBusy);
    }

    [Fact]
    public void The_mission_overview_leaves_soon_after_the_start_and_does_not_return_with_the_HUD()
    {
        world.Tap("panelMain/Play");
        world.Until(GameScreen.Battle);
        world.Advance(1);
        var overview = MenuWorld.Find<MissionOverviewLoading>().UITweenFrame;
        Assert.True(overview.IsVisible);
        world.Advance(4);
        Assert.False(overview.IsVisible);

        // Opening the question about leaving and going on with the game hides the HUD and brings
        // it back.
        GUIController.Instance.ShowLeaveGame();
        world.Advance();
        GUIController.Instance.ActionContinueGame();
        world.Advance(1);

        // The object is active again with the HUD, so its activity alone says nothing; the frame
        // has to stay hidden by itself.
        Assert.True(overview.Object.IsActive);
        Assert.False(overview.IsVisible);
    }

    [Fact]
    public void Menus_and_match_have_their_controllers_and_no_listener_outlives_the_match()
    {
        var errors = new List<string>();
        Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error)
                errors.Add(text);
        };
        Assert.Empty(Wiring.MissingControllers(Wiring.Stage.Menus));

        // The second round shows whether the first left something behind that disturbs a new
        // match.
        for (int match = 0; match < 2; match++)
        {
            world.Tap("panelMain/Play");
            world.Until(GameScreen.Battle);
            world.Advance(1);
            Assert.Empty(Wiring.MissingControllers(Wiring.Stage.Match));
            // Makes two armies meet, so that the effect is tested with the controllers of this
            // match and not only those of the first.
            Assert.True(ShowsCollisionEffect());
            world.LeaveMatch();

            Assert.Empty(Wiring.MissingControllers(Wiring.Stage.Menus));
            // Looks for listeners whose owner was destroyed, which is possible only after the
            // match has been unloaded.
            Assert.Empty(Wiring.DestroyedListeners());
        }
        Assert.Empty(errors);
    }

    [Fact]
    public void Escape_asks_whether_to_leave_also_before_the_leagues_are_explained()
    {
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.LeagueTutorial;
        // Starts the battle directly instead of by the Play button, as the tutorial step is set
        // back.
        NetworkController.Instance.StartBattle("");
        world.Until(GameScreen.Battle);
        world.Advance(1);

        world.Press("Escape");

        Assert.True(GUIController.Instance.PanelExitGame.IsActive);
    }

    [Fact]
    public void A_double_click_on_fight_on_sends_the_army_nowhere()
    {
        world.Tap("panelMain/Play");
        world.Until(GameScreen.Battle);
        world.Advance(6);
        // The marker appears where a tap on the field gives an order, so it tells whether the army
        // was sent somewhere.
        var marker = InputController.Instance.TapEffectFX!;
        world.Tap("Hud/CancelButton");
        world.Advance(1);
        var button = Scenes.FindByName("ExitGame")!.Child("goWindow/Content/Buttons/Ok")!;

        // The first press closes the panel; the second falls on the field that was behind the
        // button and must not become an order.
        MenuWorld.Tap(button, () => world.Advance(), times: 2);
        Assert.False(GUIController.Instance.PanelExitGame.IsActive || marker.IsActive);

        // After half a second the same spot takes orders again, which also proves that the marker
        // would have given a stray order away.
        world.Advance(0.5);
        MenuWorld.Tap(button, () => world.Advance());
        Assert.True(marker.IsActive);
    }

    /// <summary>
    /// What counts is where the pointer was when the screen closed. At the button, the click was
    /// meant for it and is dropped; elsewhere, it is an order.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)] // the player has aimed at the field, and his army obeys at once
    public void A_click_that_comes_too_late_for_the_killed_by_screen_sends_the_army_nowhere(
        bool wasAtButton,
        bool isOrder
    )
    {
        world.Tap("panelMain/Play");
        world.Until(GameScreen.Battle);
        world.Advance(6);
        var panels = GUIController.Instance;
        panels.ShowKilledByAndRespawnDelayed("Ulf_17", null, null);
        world.Advance(5);
        var button = panels.PanelKilledBy.GetRequired<UIKilledBy>().RespawnButton.Object;
        var marker = InputController.Instance.TapEffectFX!;
        if (wasAtButton)
            World.Current.Input.MovePointer(MenuWorld.FindCenter(button));
        world.Advance();

        // Closes the screen without the player's doing, so the tap below comes too late for the
        // button.
        panels.ShowGameUIAfterForcedRespawn();
        MenuWorld.Tap(button, () => world.Advance());

        Assert.Equal((false, isOrder), (panels.IsKillScreenActive(), marker.IsActive));
    }

    [Fact]
    public void A_match_that_is_left_in_the_middle_of_a_fight_logs_no_warning()
    {
        var warnings = new List<string>();
        // A named function rather than a lambda, because it has to be unsubscribed again at the
        // end.
        void Collect(LogLevel level, string text)
        {
            if (level == LogLevel.Warning)
                warnings.Add(text);
        }

        NetworkController.Instance.StartBattle("");
        world.Until(GameScreen.Battle);
        // Listens from the battle on, so that warnings from the entry do not count.
        Log.Written += Collect;
        world.Advance(20);
        GUIController.Instance.ShowLeaveGame();
        GUIController.Instance.PanelExitGame.GetRequired<UILeaveLiveGame>().ActionLeaveGame();
        // the armies run on until the arena is unloaded
        SwarmGroupController.Instance.MoveToPoint(Vector3.Zero);
        // Waits for the room to be left, but for at most 100 steps of 0.02 seconds, which is two
        // seconds.
        for (int i = 0; i < 100 && Multiplayer.Client.IsInRoom; i++)
            world.Advance(0.02);
        // A late effect of the fight, created while the arena is on its way out, must not raise a
        // warning either.
        UnitCreator.Instance.CreatePoisonCloudZone(Vector3.Zero, 1, 1, 1, 1, Multiplayer.Client.LocalPlayer.Actor);
        world.Advance(4);
        Log.Written -= Collect;

        Assert.Empty(warnings);
    }

    [Fact]
    public void Matches_come_and_go_and_leave_nothing_behind()
    {
        // by then the pools are full
        world.Advance(25);
        // One match comes before the count, so that what is created once and kept belongs to the
        // baseline.
        PlayAndLeave();
        var before = MenuWorld.Inventory();

        for (int i = 0; i < 10; i++)
            PlayAndLeave();

        var added = MenuWorld.Inventory();
        // Takes out one match per entry, so duplicates count: of five equal entries after and
        // three before, two remain and are reported.
        before.ForEach(entry => added.Remove(entry));
        Assert.True(added.Count == 0, string.Join('\n', added));
    }

    [Fact]
    public void Who_comes_back_to_a_match_that_had_not_begun_finds_the_main_screen()
    {
        StartCountdown();

        // Pausing and resuming without time in between is enough to give up a match that is still
        // counting down.
        World.Current.Pause(true);
        World.Current.Pause(false);
        world.Advance(3);

        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
        Assert.False(Multiplayer.Client.IsInRoom || Scenes.IsLoaded("GameUI_Scene"));
    }

    /// <summary>
    /// The delays start the new match at different moments of the return to the main screen,
    /// including the very first.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    [InlineData(0.7)]
    public void Play_right_after_an_interrupted_countdown_starts_a_match(double secondsOnMainScreen)
    {
        StartCountdown();
        World.Current.Pause(true);
        World.Current.Pause(false);
        world.Until(GameScreen.MainScreen);
        world.Advance(secondsOnMainScreen);
        int uncovered = 0;
        // Subscribed only after the return, so that the interrupted entry does not add to the
        // count.
        LogoAnimationCanvas.OnLogoAnimationInIdle += () => uncovered++;

        NetworkController.Instance.StartBattle("");

        AssertBattleWithOneOwnArmy();
        Assert.Equal(0, uncovered);
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(0.5, "FRIENDS")]
    [InlineData(3, "")]
    public void Starting_a_battle_again_in_the_room_is_ignored(double secondsInRoom, string code)
    {
        StartCountdown();
        var room = Multiplayer.Client.Room;
        world.Advance(secondsInRoom);

        NetworkController.Instance.StartBattle(code);

        AssertBattleWithOneOwnArmy();
        // The second start changes nothing: the room is the same, and even a friends' code does
        // not turn it into a match against friends.
        Assert.Equal((room, false), (Multiplayer.Client.Room, NetworkController.Instance.IsMatchAgainstFriends));
    }

    [Fact]
    public void A_countdown_that_lost_its_arena_does_not_run_on_in_the_next_match()
    {
        StartCountdown();
        // Leaving the room and loading an empty scene takes the arena away while the countdown is
        // still running.
        NetworkController.Instance.LeaveRoom();
        NetworkController.Instance.LoadEmptyScene();
        world.Advance(0.2);
        NetworkController.Instance.StartRoutine(NetworkController.Instance.StopTryToConnectAndGoBackToMainScreen());
        world.Advance(3);
        int starts = 0;
        // Counts only countdowns that open a match, not those after a respawn. If the old one ran
        // on, there would be two.
        LogoAnimationCanvas.OnMatchCountdownEnded += afterRespawn => starts += afterRespawn ? 0 : 1;

        NetworkController.Instance.StartBattle("");

        AssertBattleWithOneOwnArmy();
        Assert.Equal(1, starts);
    }

    /// <summary>
    /// Returns at the moment the room has set its timer, before the battle begins. The loop is
    /// limited to 500 steps, so a room that never comes fails the assertion instead of hanging the
    /// test.
    /// </summary>
    private void StartCountdown()
    {
        bool hasRoom = false;
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized += () => hasRoom = true;
        world.Tap("panelMain/Play");
        for (int i = 0; i < 500 && !hasRoom; i++)
            world.Advance();
        Assert.True(hasRoom);
    }

    private void AssertBattleWithOneOwnArmy()
    {
        world.Until(GameScreen.Battle);
        // Leaves time for remains of an earlier entry to throw the player out or to spawn a second
        // army.
        world.Advance(8);
        Assert.Equal((GameScreen.Battle, true), (MenuWorld.Screen, Multiplayer.Client.IsInRoom));
        Assert.Single(SwarmsController.Instance.GetAllSwarmGroups(), static army => army.IsPlayerGroup());
    }

    [Theory]
    [InlineData("Level_02_MagicForest", 0, 3)]
    [InlineData("Level_01_VolcanoIsland", 4, 6)]
    [InlineData("Level_03_ThunderIsland", 7, 10)]
    public void Each_stage_lands_on_its_island_with_its_own_decoration(string island, int first, int last)
    {
        for (int stage = first; stage <= last; stage++)
        {
            // Has to be set before Play, since the entry picks the arena by it.
            EntryScene.SetStage(stage);
            world.Tap("panelMain/Play");
            world.Until(GameScreen.Battle);
            world.Advance(1);

            Assert.Equal(island, Scenes.LevelName);
            // Stage 10 shares the decoration of stage 9, hence the cap. Single also fails if the
            // decoration of another stage is left in the scene.
            Assert.Equal($"ArenaAssets_{Math.Min(stage, 9)}", Assert.Single(Scenes.FindAllByTag("ArenaAsset")).Name);

            world.LeaveMatch();
        }
    }

    private void PlayAndLeave()
    {
        world.Tap("panelMain/Play");
        world.Until(GameScreen.Battle);
        world.Advance(1);
        world.LeaveMatch();
    }

    /// <summary>Puts an enemy army on top of the player's, in view of the camera.</summary>
    private bool ShowsCollisionEffect()
    {
        // Ends the protection of both armies, this one and the enemy's below, so that they can
        // collide.
        var own = TestArena.EndProtection(SwarmGroupController.Instance);
        var position = Helpers.Vector3ToVector2(own.GetSwarmPosition()) + Vector2.UnitX;
        // The enemy gets as many units as the player's army and stands one unit beside it, close
        // enough to touch.
        TestArena.EndProtection(ScriptedArmy.Spawn(901, false, own.BoidCount, position));
        // Looks after every step, since the effect may come and go within the 25 steps.
        for (int step = 0; step < 25; step++)
        {
            world.Advance();
            if (FXPool.Instance.Object.Children.Any(static child => child is { IsActive: true, Name: "CollisionFx" }))
                return true;
        }
        return false;
    }
}
