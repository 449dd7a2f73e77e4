/*
 * Drives the panels and swarm markers of a match through button presses, keys and controller
 * calls, then checks what the player sees. A new HudMatch per test case supplies the own army,
 * spawned enemies and the Find and Read helpers, while Panels leads to the singleton that holds
 * the panels. The tests let time pass through match.Advance, so the seconds given there are the
 * timing contract: a check shortly before a limit and another shortly after it pin down when
 * something appears or goes.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Environment;
using Marchwyn.Network;
using Marchwyn.Services;
using Marchwyn.SwarmLogic;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using static HudMatch;
using Feedback = Marchwyn.Core.Enums.UIIngameFeedback;

/// <summary>The panels around the HUD, and the markers at a swarm.</summary>
public sealed class PanelTests : IDisposable
{
    private readonly HudMatch match = new();

    private static GUIController Panels => GUIController.Instance;

    public void Dispose() => match.Dispose();

    [Fact]
    public void The_killed_by_screen_counts_down_again_after_the_leave_dialog_and_a_press_is_a_revenge()
    {
        var killer = match.Spawn(80, 90, 0);
        match.Own.DeactivateRespawnedSwarm();
        Panels.ShowKilledByAndRespawnDelayed("Ulf_17", null, killer);
        var screen = Panels.PanelKilledBy.GetRequired<UIKilledBy>();
        // The first pass watches the countdown from the start, the second after a detour through
        // the leave dialog. Both expect the same values at the same times, so the countdown has to
        // start over and not continue where it was interrupted.
        for (int showing = 0; showing < 2; showing++)
        {
            if (showing == 1)
            {
                // Leave swaps the killed-by screen for the exit panel. Ok in that panel keeps the
                // player in the match and brings the killed-by screen back.
                Find("Leave", screen.Object).GetRequired<Button>().Press();
                Assert.Equal((false, true), (Panels.IsKillScreenActive(), Panels.PanelExitGame.IsActive));
                Find("Ok", Panels.PanelExitGame).GetRequired<Button>().Press();
            }
            match.Advance(3.5);
            // After 3.5 seconds the button still shows "1" and is locked; at 4.5 seconds it is
            // open and both halves have slid to their resting place. The name also loses its
            // suffix: "Ulf_17" is shown as "Ulf".
            Assert.Equal(
                ("Ulf", "1", false),
                (screen.EnemyNameText.Value, screen.RespawnButtonText.Value, screen.RespawnButton.IsInteractable)
            );
            match.Advance(1);
            Assert.Equal(
                (Vector2.Zero, Vector2.Zero, true),
                (screen.LeftRectTransform.At, screen.LowerRectTransform.At, screen.RespawnButton.IsInteractable)
            );
        }

        // The respawn button doubles as the revenge button here, since a killer was passed in, and
        // the press has to reach the analytics counter exactly once.
        screen.RespawnButton.Press();
        Assert.Equal((false, 1), (Panels.IsKillScreenActive(), AnalyticsController.Instance.RevengeCounter));
    }

    [Fact]
    public void Escape_closes_the_panel_on_top_or_asks_whether_to_leave()
    {
        // With quick equip open, the first Escape closes it without raising the leave dialog, the
        // second opens that dialog and the third closes it again.
        Panels.ShowSkillQuickEquip(ActiveSkillType.None);
        Assert.Equal((false, false), PressEscape());
        Assert.Equal((false, true), PressEscape());
        Assert.Equal((false, false), PressEscape());

        (bool, bool) PressEscape()
        {
            // Time passes once with the key down and once with it up. Without the second step the
            // next call would find the key still held and might not count as a new press.
            World.Current.Input.PressKey("Escape");
            match.Advance();
            World.Current.Input.ReleaseKey("Escape");
            match.Advance();
            return (Panels.IsSkillQuickEquipActive(), Panels.PanelExitGame.IsActive);
        }
    }

    [Fact]
    public void Who_dies_behind_the_leave_dialog_sees_his_killer_only_after_the_tombstone()
    {
        // The killed-by screen finds its killer through this group ID. The test sets it by hand
        // because DeactivateSwarm is called directly, without a fight.
        SwarmsController.Instance.LastWinningSwarmGroup = match.Spawn(80, 90, 0).GetGroupID();
        Panels.ShowLeaveGame();
        match.Own.DeactivateSwarm(match.Own.GetSwarms()[0], false, SwarmController.HitByType.None, false);
        match.Advance(1);

        // The death happened a second ago behind the dialog. Confirming must lead to the vignette
        // first, with the HUD stopped and the killed-by screen still closed; that screen follows
        // within the next 2.5 seconds.
        Find("Ok", Panels.PanelExitGame).GetRequired<Button>().Press();
        Assert.Equal(
            (true, false, false),
            (Panels.PanelDeathVignette.IsActive, Panels.IsKillScreenActive(), GuiGame.Instance.IsRunning)
        );

        // a mission has just ended; the killed-by screen must not get a second row of emojis
        Panels.ShowEmojiReaction();
        match.Advance(2.5);
        Assert.Equal((true, false), (Panels.IsKillScreenActive(), Panels.PanelEmojiReaction.IsActive));
    }

    /// <summary>
    /// In the first case the killer leaves a second after the death, so name and level are already
    /// known and must survive his removal. In the second he is gone before the death, which leaves
    /// a substitute name and no level. The cards stay hidden in both.
    /// </summary>
    [Theory]
    [InlineData(true, "Ulf")]
    [InlineData(false, "Someone who left")]
    public void The_killed_by_screen_does_not_blame_the_player_for_a_killer_who_has_left(bool sawTheKill, string name)
    {
        var killer = match.Spawn(80, 90, 0);
        killer.SetPlayerName("Ulf");
        SwarmsController.Instance.LastWinningSwarmGroup = killer.GetGroupID();
        if (!sawTheKill)
            killer.Object.Destroy();
        match.Own.DeactivateSwarm(match.Own.GetSwarms()[0], false, SwarmController.HitByType.None, false);
        match.Advance(1);
        // This runs in both cases. For a killer already removed above it is a second Destroy,
        // which must do no harm to the screen.
        killer.Object.Destroy();
        match.Advance(2.5);

        var screen = Panels.PanelKilledBy.GetRequired<UIKilledBy>();
        Assert.Equal(
            (name, sawTheKill, false),
            (
                screen.EnemyNameText.Value,
                screen.EnemyPrestigeLevel.TextPlayerLevel!.Object.IsActive, // in the template
                screen.CardsPanel.IsActive
            )
        );
    }

    [Fact]
    public void Who_dies_of_his_own_bomb_is_told_so()
    {
        // Naming the own group as the winner is what marks the death as self-inflicted. It must
        // not count as a kill or raise the kill panel, and the screen says "Yourself" without
        // showing cards.
        SwarmsController.Instance.LastWinningSwarmGroup = match.Own.GetGroupID();
        match.Own.DeactivateSwarm(match.Own.GetSwarms()[0], false, SwarmController.HitByType.Bomb, false);
        Assert.Equal((false, 0), (Panels.PanelKilled.IsActive, GameController.Instance.Kills));

        match.Advance(4.5);
        var screen = Panels.PanelKilledBy.GetRequired<UIKilledBy>();
        Assert.Equal(("Yourself", false), (screen.EnemyNameText.Value, screen.CardsPanel.IsActive));
    }

    /// <summary>
    /// The row without arguments hands over an empty array and stands for a killer without cards,
    /// where the panel must show none. The other rows also fix the order: 1012 comes before 1051.
    /// </summary>
    [Theory]
    [InlineData]
    [InlineData(1043)]
    [InlineData(1012, 1051)]
    public void The_killed_by_screen_shows_copies_of_the_cards_that_the_killer_has(params int[] cardIds)
    {
        var killer = match.Spawn(80, 90, 0);
        // A spawned army may bring skills of its own. They are cleared so that the expected icons
        // depend on cardIds alone.
        killer.GetActiveSkills().Clear();
        foreach (int id in cardIds)
            killer.InitSkill(SkillCardController.Instance.GetSkillDataById(id));

        Panels.ShowKilledByAndRespawnDelayed("", null, killer);

        var cards = Panels.PanelKilledBy.GetAllInChildren<UISelectedSkillCard>();
        Assert.Equal(
            cardIds
                .Select(static id => SkillCardController.Instance.GetSkillDataById(id))
                .Select(static card => CardLook.FindIcon(card.SkillType, card.Stars)),
            cards.Select(static card => card.Object.GetRequired<CardLook>()).Select(static look => look.Icon.Sprite)
        );
        Assert.All(cards, static card => Assert.False(Find("uiLevelLock", card.Object).IsActive));
        // The card data looked up here is the player's own record, so an Amount above 0 would mean
        // that showing the killer's cards had given them to the player.
        Assert.All(cardIds, static id => Assert.Equal(0, SkillCardController.Instance.GetSkillDataById(id).Amount));
    }

    [Fact]
    public void Leaves_frame_the_screen_while_the_army_hides()
    {
        Panels.StartGameUI(true);
        var leaves = Panels.PanelHideInTreeVignette.GetRequired<Image>();
        var swarm = match.Own.GetSwarms()[0];
        // An enemy that hides must leave the player's screen as it is, which is why this is
        // checked before the own swarm hides.
        match.Spawn(20, 90, 0).GetSwarms()[0].HideSwarm();
        Assert.False(leaves.IsEnabled);

        swarm.IsHiddenInTrees = true;
        swarm.HideSwarm();
        // The leaves fade in and out. A second is enough to pass an alpha of 0.7, and after the
        // swarm shows itself another second ends with the image switched off, not merely
        // transparent.
        match.Advance(1);
        Assert.True(leaves.IsEnabled && leaves.Color.A > 0.7f);
        swarm.ShowSwarmAfterHiddenInTrees();
        match.Advance(1);
        Assert.False(leaves.IsEnabled);
    }

    [Fact]
    public void The_crown_follows_the_lead_also_when_it_changes_out_of_view()
    {
        var scores = LeaderboardController.Instance;
        var swarm = match.Own.GetSwarms()[0];
        var crown = Find("Crown", swarm.Ui).GetRequired<Image>();
        // Ten points are enough to lead a board without other scores, and the crown has to appear
        // at once, as no time passes before the check.
        scores.AddScoreToPlayer(1, Multiplayer.Client.LocalPlayer.UserId, 10, 0, 0, 0, default);
        Assert.True(crown.IsEnabled);

        // The new leader is written straight into the leaderboard while the swarm is out of view.
        // The crown therefore has to be brought up to date on the return to view, or it would stay
        // on a swarm that no longer leads.
        swarm.BecameInvisible();
        scores.GetCurrentLeaderboard().Add(new(2, "ann", "Ann"), new PlayerScore { Score = 300 });
        swarm.BecameVisible();
        match.Advance();
        Assert.False(crown.IsEnabled);
    }

    [Fact]
    public void A_level_badge_recovers_from_an_animation_that_was_cut_short()
    {
        var swarm = match.Own.GetSwarms()[0];
        var badge = Find("Badge", swarm.Ui);
        // Two interruptions are tried. First a jump to 100 soldiers is overtaken 0.16 seconds
        // later by a drop to 15, and the flash must still fade to nothing. Then a drop to 5 is cut
        // off by leaving the view, and the badge must not stay scaled or turned.
        swarm.BoidCount = 100;
        match.Advance(0.16);
        swarm.BoidCount = 15;
        match.Advance(1);
        Assert.Equal(0, Find("Flash", badge).GetRequired<Image>().Color.A);

        swarm.BoidCount = 5;
        match.Advance(0.16);
        swarm.BecameInvisible();
        swarm.BecameVisible();
        match.Advance(1);
        Assert.Equal((Vector3.One, Quaternion.Identity), (badge.LocalScale, badge.LocalRotation));
    }

    [Theory]
    [InlineData(200, "Growing", 0.8)]
    [InlineData(12, "Shrinking", 3)]
    public void Arrows_accompany_a_rings_change_of_size(int soldiers, string arrows, double seconds)
    {
        var swarm = match.Own.GetSwarms()[0];
        var ring = swarm.SwarmBottom.Object;
        swarm.BoidCount = soldiers;
        match.Advance(seconds);
        // Comparing the whole list, not just looking for a name, also catches arrows of the
        // opposite kind left over beside the right ones.
        Assert.Equal([arrows], ring.GetAllInChildren<RingArrows>().Select(static shown => shown.Name));
        match.Advance(0.3);
        Assert.Empty(ring.GetAllInChildren<RingArrows>());
        // The arrows must be gone once the ring has its final size, which is 0.04 times the
        // swarm's radius: a radius of 50 gives a scale of 2.
        Assert.Equal(swarm.GetRadius() * 0.04, ring.LocalScale.X, 0.001);
    }

    [Theory]
    [InlineData(-9, 0)]
    [InlineData(0, 3)]
    [InlineData(6, -4)]
    public void A_camps_gauge_steps_aside_for_a_name(float x, float y)
    {
        var gauge = Scenes.FindByTag("MercenaryCamp")!.GetInChildren<LabelAvoider>()!.Object; // the island has camps
        var offset = match.Own.GetSwarms()[0].SwarmUI.Position - match.Own.GetGroupCenter();
        // The name hangs at an offset from the army's centre. Taking that offset from the gauge's
        // position gives the spot where the name would cover the gauge, and x and y then shift it
        // to test near misses.
        var place = gauge.Position - offset + new Vector3(x, 0, y);
        // The army stands on the ground, so the height of the spot is turned into depth: a place
        // of (5, 3, 20) becomes a spawn at X 5 and Z 23, which looks the same through the slanted
        // camera.
        var army = match.Spawn(40, place.X, place.Z + place.Y);
        CameraController.Instance.InitFollowSwarm(army, new Vector3(place.X, 21, place.Z - 20));
        match.Advance(2);

        var gap = gauge.Position - army.GetSwarms()[0].SwarmUI.Position;
        // This guards the check below it. With less than 10 units between them sideways, the two
        // can be kept apart by their vertical distance alone, so the test cannot pass merely
        // because the army is elsewhere.
        Assert.True(MathF.Abs(gap.X) < 10);
        // Height and depth both move a thing up the screen, so they are added before
        // foreshortening. The range is lopsided: the gauge may sit 4.6 below the name but needs 7
        // above it.
        Assert.NotInRange((gap.Y + gap.Z) * CameraController.Foreshortening, -4.6, 7);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 1)]
    [InlineData(-1, -1)]
    public void At_the_shore_the_camera_shows_the_army_and_mostly_land(int x, int z)
    {
        var edge = EnvironmentController.Instance.TopRightEdge * new Vector3(x, 0, z) * 0.8f;
        var army = match.Spawn(40, edge.X, edge.Z);
        CameraController.Instance.FollowSwarm(army, false);
        match.Advance(4);
        var (camera, coast) = (Camera.Main!, Scenes.Find<Coast>()!); // the start scene and the island have them
        for (int step = 0; step < 6; step++)
        {
            // The army starts at 0.8 of the way to the edge and is sent to 1.6, beyond it. It
            // keeps pushing outwards for six half seconds, the hardest case for a camera that
            // should stay over land.
            army.MoveToPoint(edge * 2);
            match.Advance(0.5);
            int land = Enumerable
                .Range(0, 100)
                .Count(cell =>
                {
                    // The screen is sampled at the centres of a 10 by 10 grid. Cell 37 is column 7
                    // in row 3, which gives the point at 0.75 of the width and 0.35 of the height.
                    var ray = camera.ScreenToRay(
                        camera.TargetSize * new Vector2(cell % 10 + 0.5f, cell / 10 + 0.5f) / 10
                    );
                    // This follows the ray to height 0. From (0, 20, -20) along (0, -1, 1) it goes
                    // 20 steps and meets the ground at the origin.
                    return coast.IsWithin(
                        Helpers.Vector3ToVector2(ray.Origin - ray.Direction * ray.Origin.Y / ray.Direction.Y),
                        0
                    );
                });
            Assert.InRange(land, 55, 100);
            Assert.True(Vector2.Distance(camera.ToViewport(army.GetGroupCenter()), new Vector2(0.5f)) < 0.3f);
        }
    }

    [Fact]
    public void A_HUD_whose_match_is_left_while_it_loads_is_unloaded()
    {
        Panels.DisablePanels(true);
        match.Advance();
        // The HUD is asked for and dropped again before time passes, so its load is still pending.
        // The scene must not turn up afterwards, when nobody would unload it.
        Panels.ShowGameUI(true, false);
        Panels.DisablePanels(true);
        match.Advance(1);
        Assert.False(Scenes.IsLoaded(SceneNames.GameUI));

        // hiding the panels stops the wait for the load, and the next request resumes it
        Panels.ShowGameUI(true, false);
        Panels.DisablePanels(false);
        match.Advance(1);
        Panels.ShowGameUI(true, false);
        match.Advance();
        Assert.True(GuiGame.Instance.IsRunning);
    }

    [Fact]
    public void A_feedback_gives_way_only_to_a_more_important_one()
    {
        // The steps share one badge and build on each other, so their order matters. Invulnerable
        // replaces Invisible, and neither Invisible nor HeroAbility can displace it. Once it is
        // reset the badge is empty, which shows that refused feedbacks are not kept for later.
        var badge = Templates.GetRequired("SwarmFeedback").Create<IngameGameFeedback>(parent: Panels.Object);
        (Action Step, string Shown)[] steps =
        [
            (() => badge.SetFeedback(Feedback.Invisible), "Hidden"),
            (() => badge.SetFeedback(Feedback.Invulnerable), "Invulnerable"),
            (() => badge.SetFeedback(Feedback.Invisible), "Invulnerable"),
            (() => badge.ResetFeedback(Feedback.Invisible), "Invulnerable"),
            (() => badge.SetFeedback(Feedback.HeroAbility), "Invulnerable"),
            (() => badge.ResetFeedback(Feedback.Invulnerable), ""),
            (() => badge.SetFeedback(Feedback.ConquerCamp), "Taking the camp"),
        ];
        foreach (var (step, shown) in steps)
        {
            step();
            match.Advance();
            Assert.Equal(shown, Read("SwarmFeedback"));
        }
    }

    [Fact]
    public void A_fights_feedback_shows_the_first_blow_between_its_two_swarms_for_two_seconds()
    {
        var (own, enemy) = (match.Own.GetSwarms()[0], match.Spawn(20, 90, 0).GetSwarms()[0]);
        var feedback = Find("FightFeedback").GetRequired<UIDamageFeedback>();
        feedback.Object.SetActive(true);
        feedback.Init(enemy.GetSwarmId(), own.GetSwarmId());
        // With the setting off, a blow between the right swarms must show nothing.
        feedback.HandleOnSwarmDealDamage(own, enemy, 3);
        Assert.False(feedback.GoFeedbackCanvas.IsActive);

        SwarmsController.Instance.ShowFightDamageFeedback = true;
        // The blow of 5 has the wrong target and is ignored, the 7 is shown, and the 9 comes too
        // late because a blow is already on display. Hence "+7" and an empty text for damage
        // taken.
        feedback.HandleOnSwarmDealDamage(own, own, 5);
        feedback.HandleOnSwarmDealDamage(own, enemy, 7);
        feedback.HandleOnSwarmReceiveDamage(own, enemy, 9);
        match.Advance(1.9);
        Assert.Equal(("+7", "", true), (Read("Dealt"), Read("Taken"), feedback.GoFeedbackCanvas.IsActive));
        Assert.Equal(("Show", 1), (feedback.AnimatorDamageDealed.StateName, Find("Dealt").LocalScale.X));
        match.Advance();
        Assert.False(feedback.GoFeedbackCanvas.IsActive);
    }

    [Fact]
    public void The_points_dialog_and_the_statistics_show_the_match_so_far()
    {
        var game = GameController.Instance;
        game.RegisterDeath();
        // The results are set before the templates are created, as both texts are checked right
        // after creation without any time passing.
        game.SetTutorialGameResultValues();

        var stats = Templates.GetRequired("MatchStats").Create<GuiGameStats>(parent: Panels.Object);
        var dialog = Templates.GetRequired("PointsLeaveDialog").Create<GuiLeaveGame>(parent: Panels.Object);

        Assert.Equal(("0", "1"), (stats.TextKills.Value, stats.TextDeaths.Value));
        Assert.Equal($"{game.LeaguePointsToAddToUser} points", dialog.TextPoints.Value);
        Find("Leave", dialog.Object).GetRequired<Button>().Press();
        Assert.True(game.GameCanceled);
    }

    [Fact]
    public void A_lost_gamble_turns_red_and_bursts()
    {
        var text = Templates.GetRequired("LostGamble").Create<GuiLostGambleFx>(parent: Panels.Object).LostText;
        match.Advance(1);
        // After one second the text is red and fully opaque; at 2.5 seconds it has grown to one
        // and a half times its size and vanished. Blue is not checked.
        Assert.Equal((1, 0, 1), (text.Color.R, text.Color.G, text.Color.A));
        match.Advance(1.5);
        Assert.Equal((0, 1.5f), (text.Color.A, text.Object.LocalScale.X));
    }

    [Fact]
    public void A_hint_releases_the_armies_a_second_after_it_is_closed()
    {
        var closed = new List<Enums.HintType>();
        GUIHintPanel.OnHintPanelClosed += closed.Add;
        // The hint has to be chosen before the panel is created, since the panel picks its content
        // from CurrentHint.
        TutorialController.Instance.CurrentHint = Enums.HintType.Attack;
        var hint = Templates.GetRequired("HintPanel").Create<GUIHintPanel>(parent: Panels.Object);
        Assert.Equal((true, false), (hint.ContentHintAttack.IsActive, hint.ContentHintEnergy.IsActive));
        hint.CloseHint();
        // Closing twice must still report the hint once. Nothing is reported after 0.9 seconds,
        // and a single entry is there after 1.2.
        hint.CloseHint();
        match.Advance(0.9);
        Assert.Empty(closed);
        match.Advance(0.3);
        Assert.Equal([Enums.HintType.Attack], closed);
    }
}
