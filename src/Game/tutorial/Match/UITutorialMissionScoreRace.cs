/*
 * Mission events move the dots along the track. Creating or completing a mission sends them all
 * back to MinBoundX, while an update moves just the player's dot to its share of the target.
 * Enabled subscribes the handlers and Disabled removes them, so progress made in between visits
 * shows with the next update.
 */
namespace Marchwyn.Tutorial;

/// <summary>Shows a mission's progress as a dot that moves along a track.</summary>
public sealed class UITutorialMissionScoreRace : Component
{
    private const float MoveSeconds = 0.5f;

    private Tween? playerDotMoveTweener;

    /// <summary>The first is the player's.</summary>
    public List<Image> PlayerDots { get; set; } = new(8);

    /// <summary>A dot's x without progress.</summary>
    public int MinBoundX { get; set; } = -75;

    /// <summary>A dot's x at the mission's target.</summary>
    public int MaxBoundX { get; set; } = 65;

    public void KillPlayerDotTween() => playerDotMoveTweener?.Stop();

    public void ResetDots()
    {
        MovePlayerDot(0);
        foreach (var dot in PlayerDots.Skip(1))
        {
            dot.Rect.MoveAxisTo(0, MinBoundX, MoveSeconds);
            dot.ColorTo(Color.White, MoveSeconds);
        }
    }

    protected override void Enabled()
    {
        MissionController.OnMissionCreated += HandleOnMissionCreatedOrComplete;
        MissionController.OnMissionComplete += HandleOnMissionCreatedOrComplete;
        MissionController.OnMissionUpdate += HandleOnMissionUpdate;
    }

    protected override void Disabled()
    {
        MissionController.OnMissionCreated -= HandleOnMissionCreatedOrComplete;
        MissionController.OnMissionComplete -= HandleOnMissionCreatedOrComplete;
        MissionController.OnMissionUpdate -= HandleOnMissionUpdate;
    }

    private void MovePlayerDot(float progress)
    {
        // Otherwise an unfinished move would go on setting the same x as the new one.
        KillPlayerDotTween();
        if (PlayerDots is [var dot, ..])
            playerDotMoveTweener = dot.Rect.MoveAxisTo(0, float.Lerp(MinBoundX, MaxBoundX, progress), MoveSeconds);
    }

    private void HandleOnMissionCreatedOrComplete(Mission mission) => ResetDots();

    /// <summary>
    /// The cast avoids integer division, and Max avoids dividing by a target of 0. With 3 of 4 the
    /// progress is 0.75, so the default bounds give x = -75 + 0.75 * 140 = 30.
    /// </summary>
    private void HandleOnMissionUpdate(Mission mission) =>
        MovePlayerDot(Math.Clamp((float)mission.CurrentValue / Math.Max(1, mission.TargetValue), 0, 1));
}
