namespace Marchwyn.Tutorial;

/// <summary>In the tutorial, fades a background in while this object is shown. The image is on another object.</summary>
public sealed class FadeInOutBackground : Component
{
    private const float ShownAlpha = 0.4f;
    private const float FadeSeconds = 1;

    private Tween? fade;

    public Image Background { get; set; }

    protected override void Enabled() => FadeTo(ShownAlpha);

    protected override void Disabled() => FadeTo(0);

    private void FadeTo(float alpha)
    {
        if (TutorialController.Instance.OrNull() is not { IsInTutorial: true } || !Background.Exists())
            return;
        fade?.Stop();
        fade = Background.FadeTo(alpha, FadeSeconds);
    }
}
