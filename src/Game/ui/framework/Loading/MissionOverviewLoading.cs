namespace Marchwyn.UI;

/// <summary>Slides in while a match is loading, to tell what awaits the player, and out again soon after its start.</summary>
public sealed class MissionOverviewLoading : Component
{
    private const float SecondsInMatch = 4;

    public UITweenFrame UITweenFrame { get; set; }

    public void TogglePanel() => UITweenFrame.ActionMoveInOut();

    protected override void Enabled()
    {
        CancelCalls();
        UITweenFrame.Reset();
        TogglePanel();
        LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;
    }

    protected override void Disabled()
    {
        CancelCalls();
        LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;
    }

    private void HandleOnMatchCountdownStarted() => CallLater(nameof(TogglePanel), SecondsInMatch);
}
