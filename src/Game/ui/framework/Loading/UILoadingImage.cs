namespace Marchwyn.UI;

/// <summary>An image of the loading screen, which goes when the match countdown starts.</summary>
public sealed class UILoadingImage : Component
{
    protected override void Enabled()
    {
        // the last match's countdown switched it off
        Object.GetRequired<Image>().IsEnabled = true;
        LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;
    }

    protected override void Disabled() => LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;

    private void HandleOnMatchCountdownStarted() => Object.GetRequired<Image>().IsEnabled = false;
}
