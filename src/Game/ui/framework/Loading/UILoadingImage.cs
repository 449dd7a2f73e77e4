namespace Marchwyn.UI;

/// <summary>Hides its image when the match countdown starts.</summary>
public sealed class UILoadingImage : Component
{
    protected override void Enabled() => LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;

    protected override void Disabled() => LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;

    private void HandleOnMatchCountdownStarted() => Object.GetRequired<Image>().IsEnabled = false;
}
