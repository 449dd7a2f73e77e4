/*
 * Checks what lies over a running match: the pointing fingers, the mission track, the arrow
 * towards an enemy, the top bar, the loading bar and the blockers behind dialogs. Some tests stay
 * in the offline first fights, while others start a LiveServer and enter at MissionTutorial to
 * play the first real match. There the server is created before the player, who needs its port,
 * and is disposed after him. Short waits after a dialog or event are part of the checks, since
 * many of them ask what is visible before and after an animation.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Modes;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tutorial.TutorialDialogs;

public sealed class MatchOverlayTests
{
    /// <summary>
    /// Null before the first mission is given and again once one has completed, so tests wait for
    /// it to be set.
    /// </summary>
    private static Mission? Mission => MissionController.Instance.GetCurrentMission();

    private static TutorialGameUI Overlay => Scenes.Find<TutorialGameUI>()!;

    /// <summary>
    /// With an alpha of zero the pointers are invisible even if their hands are active, so none is
    /// reported. Otherwise the parent of each active hand is returned, because it carries the name
    /// that tells the pointers apart.
    /// </summary>
    private static List<SceneObject> Fingers =>
        Overlay.Pointers.Alpha == 0
            ? []
            :
            [
                .. HudMatch
                    .FindAll("Hand", Overlay.Object)
                    .Where(static hand => hand.IsActive)
                    .Select(static hand => hand.Parent!),
            ];

    [Fact]
    public void Clicking_only_where_the_one_finger_points_wins_the_first_fights()
    {
        using var player = new NewPlayer();
        player.PlayUntilDialog(CollectSoldiers);
        List<string> followed = [];

        // The loop reacts to what is on the screen, with 0.4 seconds between two looks: it reads
        // an open dialog, follows a finger or, where neither is there, chases the enemy.
        for (double start = Time.ExactNow; NewPlayer.OpenDialog != Victory; player.Advance(0.4))
        {
            // Turns a story that hangs into a failure that names the last dialog, instead of an
            // endless loop.
            Assert.True(Time.ExactNow - start < 300, $"stuck after dialog {NewPlayer.Tutorial.CurrentDialogIndex}");
            if (NewPlayer.OpenDialog is { } dialog)
            {
                Assert.Empty(Fingers);
                // armies of one level would press against each other for minutes
                if (dialog == DefeatHunir)
                    Assert.True(GetLevel(NewPlayer.Army) > GetLevel(Assert.Single(NewPlayer.Enemies)));
                // once the text is complete
                player.Advance(3);
                // there the text asks for the sword's key
                player.Press(dialog == StrikeWithSword ? "Escape" : "e");
                // The key "e" would strike and so answer StrikeWithSword, which is why Escape was
                // pressed there. Only in that case must the finger on "Continue" appear.
                Assert.Equal(dialog == StrikeWithSword, ZurazUIDialog.Instance.ContinueFinger.IsActive);
                player.PlayUntil(() => NewPlayer.OpenDialog != dialog);
            }
            else if (Fingers is not [])
            {
                // Two fingers at once would leave the player guessing, so a second one fails here.
                var finger = Assert.Single(Fingers);
                World.Current.Pause(true);
                World.Current.Pause(false);
                // Minimising must neither hide the finger nor move the hint on to another one.
                Assert.Equal([finger], Fingers);
                // Keeps the order of first appearance; a finger that comes back later is not
                // listed again.
                if (!followed.Contains(finger.Name))
                    followed.Add(finger.Name);
                player.Click(finger);
            }
            // no finger shows where he flees, but the text does
            else if (NewPlayer.Tutorial.CurrentDialogIndex == DefeatHunir)
                player.ChaseEnemies();
        }

        Assert.Equal(
            "PointerMove IdlePointer LeftHoldPointer DragonPointer LeftPointer RightHoldPointer SwordPointer RightPointer",
            string.Join(' ', followed)
        );
        Assert.False(HudMatch.Find("PotionWheel").IsActive);
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void A_mission_counts_matching_reports_and_completes_once_a_second_later()
    {
        using var player = new NewPlayer();
        player.PlayUntil(static () => Mission is not null);
        var (missions, mission) = (MissionController.Instance, Mission!);
        int updates = 0,
            completions = 0;
        MissionController.OnMissionUpdate += _ => updates++;
        MissionController.OnMissionComplete += _ => completions++;

        // A report of the wrong type and one with a negative amount are both refused and leave the
        // value at 0, yet OnMissionUpdate has been raised twice by then.
        Assert.False(missions.CheckMission(MissionType.Battle, MissionTarget.Soldier, 99));
        Assert.False(missions.CheckMission(MissionType.MapProp, MissionTarget.Soldier, -5));
        Assert.Equal((0, 2), (mission.CurrentValue, updates));
        // Asking for another mission while one is running must keep the running one, with its
        // progress.
        missions.GenerateTutorialMission(99);
        Assert.Same(mission, Mission);
        player.Advance(1.2);

        // The amount overshoots the goal of 10 by far. The mission stays current for a moment, so
        // a further report is still accepted, but the display must stop at "10 / 10".
        Assert.True(missions.CheckMission(MissionType.MapProp, MissionTarget.Soldier, 99));
        Assert.True(missions.CheckMission(MissionType.MapProp, MissionTarget.Soldier, 1));
        // After 0.8 seconds the dot has reached the end of its track and the mission is not yet
        // complete; 1.5 seconds later it must have completed exactly once, in spite of the two
        // reports.
        player.Advance(0.8);
        var track = Scenes.Find<UITutorialMissionScoreRace>()!;
        Assert.Equal(track.MaxBoundX, track.PlayerDots[0].Rect.At.X, 0.01);
        Assert.Equal(("10 / 10", 0), (HudMatch.Read("TaskCount"), completions));

        player.Advance(1.5);
        Assert.Equal(1, completions);
        Assert.Null(Mission);
        Assert.False(missions.CheckMission(MissionType.MapProp, MissionTarget.Soldier, 1));
    }

    [Fact]
    public void A_quick_win_clears_the_top_edge_for_the_army()
    {
        using var player = new NewPlayer();
        player.PlayUntil(static () => Mission is not null);
        // Fills the goal of 10 with a single report, so the mission is won almost as soon as it is
        // given.
        MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.Soldier, 10);
        player.PlayUntilDialog(FirstEnemy);
        player.Advance(4);

        Assert.Equal(
            UIInGameTopBarPanelHandler.PanelAnimationState.NothingVisible,
            Scenes.Find<UIInGameTopBarPanelHandler>()!.CurrentPanelAnimationState
        );
    }

    [Fact]
    public void An_arrow_leads_back_to_an_enemy_out_of_view()
    {
        using var player = new NewPlayer();
        player.PlayUntil(static () => Mission?.MissionID == "3");
        var enemy = Assert.Single(NewPlayer.Enemies);
        // Without its AI the enemy does not steer by itself, so only the player's walk decides
        // whether it leaves the view.
        enemy.AiVision!.DisableAi();
        var arrow = Scenes.Find<MissionTargetPointer>()!.Arrow;

        for (int i = 0; i < 20 && !arrow.IsActive; i++)
        {
            // Twice the army's position minus the enemy's is the point just as far on the other
            // side: with the army at x = 10 and the enemy at x = 4 it is 16. It is computed anew
            // every half second, for ten seconds at most.
            player.WalkTowards(2 * NewPlayer.Army.GetGroupCenter() - enemy.GetGroupCenter());
            player.Advance(0.5);
        }

        Assert.True(arrow.IsActive);
        var direction = Vector3.Transform(Vector3.UnitX, arrow.LocalRotation);
        var way = Vector3.Normalize(enemy.GetGroupCenter() - NewPlayer.Army.GetGroupCenter());
        // The arrow turns in the plane of the screen, so its Y is compared with Z on the ground. A
        // dot product above 0.8 allows it to be off by about 37 degrees.
        Assert.True(direction.X * way.X + direction.Y * way.Z > 0.8f);
    }

    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(0.25f, true)]
    public void No_arrow_covers_the_sign_over_an_enemy_just_below_the_view(float distance, bool hasArrow)
    {
        using var player = new NewPlayer();
        player.PlayUntil(static () => Mission?.MissionID == "3");
        var enemy = Assert.Single(NewPlayer.Enemies);
        enemy.AiVision!.DisableAi();
        player.WalkTowards(enemy.GetGroupCenter());
        player.Advance(0.2);

        // The distance is a share of the screen's height below its lower edge: 0.1 gives a point
        // at 1.1 heights, where no arrow may show yet, and 0.25 one at 1.25, where it must.
        var below = World.Current.Input.ScreenSize * new Vector2(0.5f, 1 + distance);
        // Sends a ray through that screen point to the ground, which gives the place in the world
        // where the enemy has to stand to appear there.
        enemy.GetSwarms()[0].SetPosition(Camera.Main!.ScreenToRay(below).IntersectGround()!.Value);
        player.Advance(0.1);

        Assert.Equal(hasArrow, Scenes.Find<MissionTargetPointer>()!.Arrow.IsActive);
    }

    [Fact]
    public async Task The_first_real_match_keeps_its_loading_bar_until_it_begins()
    {
        await using var server = await LiveServer.StartAsync();
        using var player = new NewPlayer(server.Port, step: TutorialSteps.MissionTutorial);
        bool hasBar = false;
        // The bar is looked at in the very moment the countdown starts, because by the time the
        // dialog opens it may be gone.
        LogoAnimationCanvas.OnMatchCountdownStarted += () =>
            hasBar = Scenes.Find<UILoadingText>()!.Bar!.Object.IsActive;

        player.PlayUntilDialog(MatchBegins);

        Assert.True(hasBar);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_first_missions_trophies_are_counted_when_they_land(bool isWon)
    {
        await using var server = await LiveServer.StartAsync();
        using var player = new NewPlayer(server.Port, step: TutorialSteps.MissionTutorial);
        player.PlayUntil(static () => LiveMissionController.Instance.IsMissionRunning);
        bool hasLanded = false;
        UILiveMissionAnnouncer.OnGamePointsFlyingAnimationComplete += () => hasLanded = true;

        // An actor of -1 is not the local player, so the mission ends without his victory.
        LiveMissionController.Instance.FinishLiveMission(isWon ? Multiplayer.Client.LocalPlayer.Actor : -1);
        player.PlayUntilDialog(MissionReward);
        player.Advance(1.5);

        // The winner still reads 0 while his trophies are in flight and 50 once they have landed.
        // The loser has his 10 at once, and no flight is ever reported for him.
        Assert.Equal((isWon ? "0" : "10", false), (ReadPoints(), hasLanded));
        player.Advance(2);
        Assert.Equal((isWon ? "50" : "10", isWon), (ReadPoints(), hasLanded));

        static string ReadPoints() => HudMatch.Read("Amount", HudMatch.Find("Points", GuiGame.Instance.Object));
    }

    [Fact]
    public async Task The_first_real_match_is_blocked_only_while_its_missions_are_explained()
    {
        await using var server = await LiveServer.StartAsync();
        using var player = new NewPlayer(server.Port, step: TutorialSteps.MissionTutorial);
        player.PlayUntilDialog(MatchBegins);
        var blockers = Scenes.Find<UIInGameTutorialBackgrounds>()!;
        (bool, bool) GetBlockers() =>
            (blockers.WholeBackgroundBlockerObject.IsActive, blockers.VignetteBackgroundBlockerObject.IsActive);

        (int Dialog, bool IsWhole, bool IsVignette)[] expected =
        [
            (MatchBegins, false, false),
            (WhatMissionsAre, true, false),
            (MissionBar, false, true),
            (StartMission, false, false),
        ];
        // The rows follow the order of the dialogs, since PlayUntilDialog only moves forward. The
        // whole screen is blocked for one explanation, all but the highlighted part for the next,
        // and nothing before or after.
        foreach (var (dialog, isWhole, isVignette) in expected)
        {
            player.PlayUntilDialog(dialog);
            Assert.Equal((isWhole, isVignette), GetBlockers());
        }
        player.PlayUntil(static () => LiveMissionController.Instance.IsMissionRunning);
        // the HUD is hidden between a defeat and the respawn
        GuiGame.Instance.Object.SetActive(false);
        GuiGame.Instance.Object.SetActive(true);
        // After the HUD has been switched off and on again, the top bar must find its way back to
        // its normal state.
        player.Advance(7);
        Assert.Equal(
            UIInGameTopBarPanelHandler.PanelAnimationState.NormalVisible,
            Scenes.Find<UIInGameTopBarPanelHandler>()!.CurrentPanelAnimationState
        );
        player.PlayUntilDialog(MissionPause);
        player.Advance(1);
        var bar = HudMatch.Find("Live");
        // In the pause the bar shows the time to the next mission, so neither the score nor the
        // warning of the last seconds may be left over from the mission before.
        Assert.Equal(
            ("00:40", false, false),
            (
                HudMatch.Read("timerText", bar),
                HudMatch.Find("LastSeconds", bar).IsActive,
                HudMatch.Find("Score", bar).IsActive
            )
        );
        player.PlayUntil(static () => NewPlayer.Step == TutorialSteps.LeagueTutorial);

        Assert.Equal((false, false), GetBlockers());
        // The match goes on after the lesson: a second mission has to start, and enemies have to
        // appear.
        player.PlayUntil(static () => LiveMissionController.Instance.IsMissionRunning);
        Assert.Equal(LiveMissionType.GoldRush, LiveMissionController.Instance.GetCurrentLiveMissionType());
        player.PlayUntil(static () => NewPlayer.Enemies.Count > 0);
        Assert.Empty(player.Complaints);
    }

    /// <summary>
    /// Fails for an army of several swarms, for which a single level would say nothing.
    /// </summary>
    private static int GetLevel(SwarmGroupController army) => Assert.Single(army.GetSwarms()).GetSwarmStrength();
}
