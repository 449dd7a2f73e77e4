/*
 * Checks where mission lines and the clock end up in a running match. xUnit builds the class anew
 * for each test case, so HudMatch is fresh each time and Dispose ends it. Tests set text or
 * positions, let time pass with match.Advance, then read rects, alphas and strings.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using Xunit;

public sealed class MissionTextTests : IDisposable
{
    private readonly HudMatch match = new();

    public void Dispose() => match.Dispose();

    [Fact]
    public void Both_lines_about_the_mission_give_way_to_an_enemys_badge()
    {
        var enemy = match.Spawn(10, 45, 0).GetSwarms()[0];
        var own = HudMatch.Find("Mission", match.Own.GetSwarms()[0].Ui);
        var underClock = HudMatch.Find("Status");
        foreach (var line in (SceneObject[])[own, underClock])
            line.GetRequired<UILiveMissionPlayer>().SetText("Catch the goat!", UILiveMissionPlayer.TextType.Mission);
        match.Advance();
        float place = own.Rect.At.Y;
        foreach (var line in (SceneObject[])[own, underClock])
        {
            // The badge visits one line at a time. The own line must rise by more than 10 and the
            // status line must fade out, and the second pass also proves that the own line has
            // come back down.
            PutBadgeOn(enemy, line);
            match.Advance(0.6);
            Assert.Equal(line == own, own.Rect.At.Y > place + 10);
            Assert.Equal(line == underClock, underClock.GetRequired<CanvasGroup>().Alpha == 0);
        }
    }

    [Theory]
    [InlineData(0, -1, false)]
    [InlineData(0, 1, true)]
    [InlineData(1, 0, true)]
    public void The_line_under_the_clock_is_not_repeated_right_below_it(float x, float z, bool isShown)
    {
        var own = HudMatch.Find("Mission", match.Own.GetSwarms()[0].Ui);
        var underClock = HudMatch.Find("Status");
        foreach (var line in (SceneObject[])[own, underClock])
            line.GetRequired<UILiveMissionPlayer>().SetText("Catch the goat!", UILiveMissionPlayer.TextType.Mission);

        match.Own.MoveToPoint(match.Own.GetGroupCenter() + 100 * new Vector3(x, 0, z));
        match.Advance(4);

        Assert.Equal(1, own.GetRequired<CanvasGroup>().Alpha);
        Assert.Equal(isShown ? 1 : 0, underClock.GetRequired<CanvasGroup>().Alpha);
    }

    [Fact]
    public void The_clock_shows_the_time_as_soon_as_the_hud_returns()
    {
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.GoldRush);
        match.Advance(1.5);
        var clock = HudMatch.Find("timerText", HudMatch.Find("Live"));
        string before = clock.GetRequired<Text>().Value;
        var hud = HudMatch.Find("Normal");
        // No Advance runs between these calls and the check, so the text must be right upon
        // activation, not one update later.
        hud.SetActive(false);
        hud.SetActive(true);
        Assert.Equal(before, clock.GetRequired<Text>().Value);
    }

    private static void PutBadgeOn(SwarmController swarm, SceneObject line)
    {
        var camera = Camera.Main!; // the match has it
        // the interface's plane fills the screen, 72 units high
        var text = HudMatch.Find("Score", line);
        var end = text.ToWorld(new Vector3(text.Rect.Max.X, 0, 0));
        var screen = World.Current.Input.ScreenSize;
        // Interface units start at the screen's centre with Y up, pixels have Y down. On a screen
        // 1080 pixels high a unit is 15 pixels, so (10, 20) lands 150 right of and 300 above the
        // centre.
        var pixel = line.GetInParents<Canvas>()!.IsInWorld
            ? camera.ToScreen(end)
            : screen / 2 + new Vector2(end.X, -end.Y) * (screen.Y / 72);
        var distance = (pixel - camera.ToScreen(swarm.SwarmLabels.Badge.Object.Position)) / camera.View.PixelsPerUnit;
        // The slanted view shortens depth, so one unit up the screen takes about 1.41 along Z.
        swarm.SetPosition(swarm.GetSwarmPosition() + new Vector3(distance.X, 0, -distance.Y * MathF.Sqrt(2)));
    }
}
