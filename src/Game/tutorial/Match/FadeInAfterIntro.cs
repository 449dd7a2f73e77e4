/*
 * Hides the HUD through its canvas group until the tutorial step reaches FirstFights, then fades
 * it in. Enabling sets the right state at once, and the step event handles a change while enabled.
 */
namespace Marchwyn.Tutorial;

/// <summary>Keeps the HUD out of the intro battle. Its widgets stay active, because they listen to the match.</summary>
public sealed class FadeInAfterIntro : Component
{
    private const float DelaySeconds = 1.5f;
    private const float FadeSeconds = 0.5f;

    public CanvasGroup Group { get; set; }

    protected override void Enabled()
    {
        SetShown(TutorialController.Instance.CurrentTutorialStep >= TutorialSteps.FirstFights ? 1 : 0);
        TutorialController.OnCurrentTutorialStepChanged += HandleOnCurrentTutorialStepChanged;
    }

    protected override void Disabled() =>
        TutorialController.OnCurrentTutorialStepChanged -= HandleOnCurrentTutorialStepChanged;

    private void SetShown(float alpha) => (Group.Alpha, Group.TakesInput) = (alpha, alpha > 0);

    private void HandleOnCurrentTutorialStepChanged(int step)
    {
        // Only the exact step starts the fade; with later steps included, a visible HUD would drop
        // to 0 and fade in again.
        if (step == TutorialSteps.FirstFights)
            Tweens.Number(0, 1, FadeSeconds, SetShown, this).Delay(DelaySeconds);
    }
}
