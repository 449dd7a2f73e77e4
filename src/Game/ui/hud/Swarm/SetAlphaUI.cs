/*
 * Applies one alpha to both canvas groups, but holds the top one at zero during the intro match.
 */
namespace Marchwyn.UI;

/// <summary>Fades a swarm's labels in.</summary>
public sealed class SetAlphaUI : Component
{
    private const float FadeSeconds = 1;

    public CanvasGroup CanvasGroupTop { get; set; }
    public CanvasGroup CanvasGroupBottom { get; set; }

    // the very first match shows no names
    private static bool IsTopHidden => TutorialController.Instance.CurrentTutorialStep == TutorialSteps.IntroMatch;

    public void FadeAlpha(float alpha)
    {
        CanvasGroupTop.Alpha = IsTopHidden ? 0 : alpha;
        CanvasGroupBottom.Alpha = alpha;
    }

    public void FadeInUI()
    {
        FadeAlpha(0);
        // FadeAlpha(0) has just set the starting alpha to 0. Each step goes through FadeAlpha
        // again, so the intro match keeps its top hidden.
        Tweens.Number(CanvasGroupTop.Alpha, 1, FadeSeconds, FadeAlpha, this).Ease(Ease.OutQuint);
    }

    protected override void Enabled()
    {
        if (IsTopHidden)
            CanvasGroupTop.Alpha = 0;
    }
}
