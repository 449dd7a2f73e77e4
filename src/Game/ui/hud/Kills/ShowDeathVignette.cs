namespace Marchwyn.UI;

/// <summary>Darkens the screen's edge while the camera shows where the player's army died.</summary>
public sealed class ShowDeathVignette : Component
{
    private const float FadeTime = 0.75f;

    private Image vignetteImage;
    private Color spawnColor;
    private Tween? alphaTween;

    protected override void Created()
    {
        vignetteImage = Object.GetRequired<Image>();
        spawnColor = vignetteImage.Color;
    }

    protected override void Enabled()
    {
        HandleOnFocusOnDeathPosition(true);
        SwarmGroupController.OnFocusOnDeathPosition += HandleOnFocusOnDeathPosition;
    }

    protected override void Disabled() => SwarmGroupController.OnFocusOnDeathPosition -= HandleOnFocusOnDeathPosition;

    private void HandleOnFocusOnDeathPosition(bool focusOn)
    {
        alphaTween?.Stop();
        vignetteImage.Color = spawnColor.WithAlpha(0);
        vignetteImage.IsEnabled |= focusOn;
        if (focusOn)
            alphaTween = vignetteImage.FadeTo(spawnColor.A, FadeTime);
    }
}
