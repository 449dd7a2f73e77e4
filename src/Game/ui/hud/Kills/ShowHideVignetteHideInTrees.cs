namespace Marchwyn.UI;

/// <summary>Frames the screen with leaves while the whole local army hides in trees.</summary>
public sealed class ShowHideVignetteHideInTrees : Component
{
    private bool isVignetteActive;
    private float visibility;
    private Tween? tween;

    public Image VignetteImage { get; set; }
    public float MaxAlpha { get; set; } = 0.75f;
    public float FadeTime { get; set; } = 0.75f;

    public void Reset()
    {
        tween?.Stop();
        isVignetteActive = false;
        FadeAlphaIn(0);
    }

    protected override void Enabled()
    {
        SwarmController.OnShowHideSwarm += HandleOnShowHideSwarm;
        Reset();
    }

    protected override void Disabled() => SwarmController.OnShowHideSwarm -= HandleOnShowHideSwarm;

    private void HandleOnShowHideSwarm(SwarmController swarm, bool isHidden)
    {
        if (
            TutorialController.Instance.IsInTutorial
            || !swarm.IsPlayerSwarm()
            || !swarm.IsMine()
            || swarm.ParentGroup.OrNull() is not { } army
            || army.IsWholeArmyHiddenInTrees() == isVignetteActive
        )
            return;
        isVignetteActive = !isVignetteActive;
        tween?.Stop();
        tween = Tweens.Number(visibility, isVignetteActive ? 1 : 0, FadeTime, FadeAlphaIn, this).Ease(Ease.InOutQuint);
    }

    private void FadeAlphaIn(float alpha)
    {
        visibility = alpha;
        VignetteImage.Color = VignetteImage.Color.WithAlpha(MaxAlpha * alpha);
        VignetteImage.IsEnabled = isVignetteActive || alpha > 0;
    }
}
