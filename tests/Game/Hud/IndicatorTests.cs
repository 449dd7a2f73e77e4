/*
 * Checks which swarm indicators appear in a running HudMatch, what they show and where they rest.
 * Some tests report made-up positions straight to the SwarmIndicatorController, others spawn
 * armies and let the game report them. Shown is read anew after each step and lists the active
 * indicators. OnScreen and Overlap turn widgets into boxes on the screen, so that indicators can
 * be compared with the window, the HUD and each other. A made-up report in a loop is removed
 * before the next, so that it cannot affect it.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.UI.SwarmIndicatorController;

public sealed class IndicatorTests : IDisposable
{
    /// <summary>
    /// HudMatch numbers its spawned armies from 900, so made-up reports under 77 to 81 are not
    /// mistaken for theirs.
    /// </summary>
    private const int Id = 77;

    private readonly HudMatch match = new();

    private static SwarmIndicatorController Indicators => SwarmIndicatorController.Instance;

    /// <summary>
    /// Inactive children are left out, and OfType drops the null of a child without a
    /// SwarmIndicator.
    /// </summary>
    private static SwarmIndicator[] Shown =>
        [
            .. Indicators
                .Object.Children.Where(static child => child.IsActive)
                .Select(static child => child.Get<SwarmIndicator>())
                .OfType<SwarmIndicator>(),
        ];

    public void Dispose() => match.Dispose();

    /// <summary>
    /// Each row is one report, tried in both modes. At a distance of 160 an army of 50 is left out
    /// and one of 400 is shown. Showing all brings back the far, the covered and the small, but
    /// neither the rune stone nor an army or camp as near as 20.
    /// </summary>
    [Fact]
    public void A_report_is_shown_by_its_kind_distance_level_and_cover()
    {
        Balancing.Instance.HideIndicatorOfSmallerPlayers = true;
        (IndicatorType Type, float X, int Soldiers, bool InTrees, int Level, bool Normally, bool InShowAll)[] cases =
        [
            (IndicatorType.Army, 90, 50, false, 9, true, true),
            (IndicatorType.Army, 20, 50, false, 9, false, false),
            (IndicatorType.Army, 160, 50, false, 9, false, true),
            (IndicatorType.Army, 160, 400, false, 9, true, true),
            (IndicatorType.Army, 90, 50, true, 9, false, true),
            (IndicatorType.Army, 90, 5, false, 0, false, true),
            (IndicatorType.RuneStone, 90, 400, false, 10, false, false),
            (IndicatorType.LiveMissionMercenaryCamp, 900, 400, false, 10, true, true),
            (IndicatorType.LiveMissionMercenaryCamp, 20, 400, false, 10, false, false),
            (IndicatorType.EmojiReaction, 20, 400, false, 10, true, true),
            (IndicatorType.EmojiReaction, 900, 400, false, 10, false, true),
        ];
        foreach (var row in cases)
        foreach (bool showsAll in (bool[])[false, true])
        {
            // The mode must be set before the report, because no time passes here and the report
            // alone decides whether an indicator appears.
            Indicators.ShowAllIndicators(showsAll);
            Indicators.NewSwarmIndicatorPositionReported(
                Id,
                row.Type,
                new Vector3(row.X, 0, 0),
                row.Soldiers,
                row.InTrees,
                row.Level
            );
            // Reads from left to right: whether exactly one indicator is shown must equal what the
            // row expects in this mode.
            Assert.True(Shown.Length == 1 == (showsAll ? row.InShowAll : row.Normally), $"{row}, show all: {showsAll}");
            Indicators.RemoveSwarmInidicator(Id);
        }
    }

    [Fact]
    public void An_enemy_out_of_view_is_pointed_at_and_compared_until_it_is_gone()
    {
        var enemy = match.Spawn(60, -100, 0);
        match.Advance(1);
        var indicator = Assert.Single(Shown);
        Assert.Equal(50, indicator.Object.LocalPosition.X, 0.5);
        // The enemy stands at X = -100, so the arrow points left, with an X near -1.
        Assert.InRange(indicator.DirectionIndicatorCenter.Up.X, -1, -0.99);
        // The enemy has 60 soldiers against the 40 that HudMatch gives the local army.
        Assert.Equal("Stronger", indicator.Object.GetRequired<Animator>().StateName);

        // the enemy has not changed, and is the weaker one now
        match.Own.GetSwarms()[0].BoidCount = 200;
        // The swarm's count was set directly, so the group's total must be worked out again before
        // armies are compared.
        match.Own.UpdateGroupBoidCount();
        match.Advance();
        Assert.Equal("Weaker", indicator.Object.GetRequired<Animator>().StateName);

        enemy.DeactivateRespawnedSwarm();
        match.Advance();
        Assert.Empty(Shown);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1920, 1200)]
    [InlineData(2400, 1080)]
    public void In_any_window_indicators_stay_on_screen_and_cover_nothing_of_the_HUD(int width, int height)
    {
        var screen = new Vector2(width, height);
        World.Current.Input.Resize(screen);
        match.Advance(1);
        var camera = Camera.Main!; // the start scene has one
        // Tries points one percent inside and outside the corner: for 1280 x 720 these are
        // (1267.2, 712.8) and (1292.8, 727.2).
        Assert.True(Indicators.IsWithingCameraBounds(camera.ScreenToRay(screen * 0.99f).Origin));
        Assert.False(Indicators.IsWithingCameraBounds(camera.ScreenToRay(screen * 1.01f).Origin));

        // rotating rays and glows have no fixed box, and the top bar's other panels wait unseen above the screen
        var pictures = GuiGame
            .Instance.Object.GetAllInChildren<Image>()
            .Where(static image =>
                image.IsRunning && image.Object.Rotation.IsIdentity && image.Color.A > 0 && image.Sprite is not null
            )
            .Where(static image => !IsFadedOut(image.Object))
            .ToArray();
        // Without any pictures the loop below would find no overlap and prove nothing.
        Assert.NotEmpty(pictures);
        // Goes round the army in 120 directions, at a distance of 125 units.
        for (int degrees = 0; degrees < 360; degrees += 3)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            Indicators.NewSwarmIndicatorPositionReported(
                Id,
                IndicatorType.Army,
                new Vector3(cos, 0, sin) * 125,
                400,
                false,
                9
            );
            // Measured without advancing, so the indicator must be in its place as soon as the
            // report is in.
            var (min, max) = OnScreen(Assert.Single(Shown).Object);
            Assert.True(Vector2.GreaterThanAll(min, Vector2.Zero) && Vector2.LessThanAll(max, screen));
            foreach (var picture in pictures)
                Assert.False(Overlap((min, max), OnScreen(picture.Object)), $"{picture} at {degrees}°");
            Indicators.RemoveSwarmInidicator(Id);
        }
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0.7f, -0.7f)]
    public void Indicators_that_point_the_same_way_rest_side_by_side(float x, float z)
    {
        IndicatorType[] types =
        [
            IndicatorType.Army,
            IndicatorType.EmojiReaction,
            IndicatorType.Army,
            IndicatorType.LiveMissionMercenaryCamp,
            IndicatorType.EmojiReaction,
        ];
        // Reports five things in one direction, 120 to 124 units away, and returns the places
        // their indicators head for.
        Vector2[] Report()
        {
            for (int i = 0; i < types.Length; i++)
                Indicators.NewSwarmIndicatorPositionReported(
                    Id + i,
                    types[i],
                    new Vector3(x, 0, z) * (120 + i),
                    400,
                    false,
                    10
                );
            match.Advance();
            return [.. Shown.Select(static indicator => indicator.TargetPos)];
        }

        // The left call runs first. Reporting the same again must give the same places in the same
        // order, to within one unit, so that indicators do not swap places.
        Assert.Equal(Report(), Report(), static (first, second) => Vector2.Distance(first, second) < 1);

        var boxes = Shown.Select(static indicator => OnScreen(indicator.Object)).ToArray();
        Assert.Equal(types.Length, boxes.Length);
        // A box overlaps itself, so exactly one overlap means that it touches no other.
        Assert.All(boxes, box => Assert.Single(boxes, other => Overlap(box, other)));
    }

    [Fact]
    public void The_HUD_and_its_indicators_allocate_nothing_while_nothing_changes()
    {
        match.Spawn(60, -100, 0);
        match.Spawn(60, -100, 35);
        // by then the pools are full
        match.Advance(30);
        // Both indicators must be there, or the measurement would not cover them.
        Assert.Equal(2, Shown.Length);

        // a camp or a free soldier may come back in some of the runs, but not in all
        Assert.Equal(0, Garbage.Measure(() => match.Advance(0.3)));
    }

    /// <summary>
    /// Climbs from the widget through its parents until a CanvasGroup has an alpha of 0. Without a
    /// group the comparison with null is false and the climb goes on; past the root it ends with
    /// false.
    /// </summary>
    private static bool IsFadedOut(SceneObject? widget) =>
        widget is not null && (widget.Get<CanvasGroup>()?.Alpha == 0 || IsFadedOut(widget.Parent));

    /// <summary>
    /// Boxes that merely share an edge do not overlap: one from X = 0 to 10 and one from 10 to 20
    /// give false, as 10 is not less than 10.
    /// </summary>
    private static bool Overlap((Vector2 Min, Vector2 Max) a, (Vector2 Min, Vector2 Max) b) =>
        Vector2.LessThanAll(a.Min, b.Max) && Vector2.LessThanAll(b.Min, a.Max);

    /// <summary>
    /// Converts two opposite corners and sorts them on each axis, since an axis may run the other
    /// way on the screen. Two corners describe the box only while the widget is not rotated.
    /// </summary>
    private static (Vector2 Min, Vector2 Max) OnScreen(SceneObject widget)
    {
        var a = Widgets.ToScreen(widget.ToWorld(new Vector3(widget.Rect.Min, 0)));
        var b = Widgets.ToScreen(widget.ToWorld(new Vector3(widget.Rect.Max, 0)));
        return (Vector2.Min(a, b), Vector2.Max(a, b));
    }
}
