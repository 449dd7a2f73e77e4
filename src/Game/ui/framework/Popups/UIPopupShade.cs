namespace Marchwyn.UI;

/// <summary>
/// Stays for a moment where a popup's backdrop was, so that the screen doesn't flash up before the next popup.
/// </summary>
public sealed class UIPopupShade : Component
{
    private const float FadeSeconds = 0.25f;

    private Image shade;

    public void Replace(Image backdrop)
    {
        Clear();
        shade.Color = backdrop.Color;
        shade.IsEnabled = true;
        StartRoutine(Fade());
    }

    /// <summary>Leaves the background to a new backdrop, which continues from this alpha.</summary>
    public float HandOver()
    {
        float alpha = shade.IsEnabled ? shade.Color.A : 0;
        Clear();
        return alpha;
    }

    protected override void Created() => shade = Object.GetRequired<Image>();

    private void Clear()
    {
        StopRoutines();
        Tweens.Stop(shade);
        shade.IsEnabled = false;
    }

    private IEnumerator<Wait> Fade()
    {
        yield return Wait.Until(static () => !UIFeedbackController.Instance.IsLoading);
        yield return Wait.For(shade.FadeTo(0, FadeSeconds).Ease(Ease.InQuad));
        shade.IsEnabled = false;
    }
}
