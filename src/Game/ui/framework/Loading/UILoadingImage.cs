namespace Marchwyn.UI;

/// <summary>Shows its picture only until the match is about to begin.</summary>
public sealed class UILoadingImage : Component
{
    protected override void Enabled() => LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;

    protected override void Disabled() => LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;

    private void HandleOnMatchCountdownStarted() => Object.Need<Image>().IsEnabled = false;
}
