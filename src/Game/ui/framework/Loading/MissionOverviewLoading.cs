namespace Marchwyn.UI;

/// <summary>The mission overview, shown while a match loads and shortly after its start.</summary>
public sealed class MissionOverviewLoading : Component
{
    private const float HideDelaySeconds = 4;

    public UITweenFrame UITweenFrame { get; set; }

    public void TogglePanel() => UITweenFrame.ActionMoveInOut();

    protected override void Enabled()
    {
        CancelCalls();
        UITweenFrame.Reset();
        // the HUD also returns after each respawn, and a friends' room has its start button here
        if (TimeController.Instance.IsGameRunning || NetworkController.Instance.IsWaitingForFriends)
            return;
        TogglePanel();
        LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;
    }

    protected override void Disabled()
    {
        CancelCalls();
        LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;
    }

    private void HandleOnMatchCountdownStarted() => CallLater(nameof(TogglePanel), HideDelaySeconds);
}
