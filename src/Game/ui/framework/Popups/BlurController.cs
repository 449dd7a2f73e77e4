/*
 * Fades a camera's blur in at the tutorial step AfterIntro and out at FirstFights. Closing a
 * feedback screen, a countdown that ends after a respawn, and a restart clear it at once. The
 * fades and most of the instant clears go through HandleOnActivateBlur, which stops the running
 * tween first.
 */
namespace Marchwyn.UI;

/// <summary>Blurs its camera behind the tutorial's first dialogs.</summary>
public sealed class BlurController : Component
{
    private const float FadeSeconds = 0.5f;
    private const float MaxSize = 2;

    /// <summary>Screen pixels per unit of blur size.</summary>
    private const float PixelsPerSize = 4;

    private Camera camera;
    private Tween? blurTween;
    /// <summary>
    /// True from the start of a fade-in until DisableBlurEffect runs, so a fade-out can also begin
    /// while the blur is still growing.
    /// </summary>
    private bool isBlurred;

    /// <summary>The start value of each fade.</summary>
    public float BlurTempSize { get; set; }

    public void HandleOnActivateBlur(bool activateBlur, bool instant)
    {
        // Two running tweens would both write camera.Blur, so the old one stops before anything
        // else is decided.
        blurTween?.Stop();
        if (activateBlur)
        {
            isBlurred = true;
            blurTween = Tweens.Number(BlurTempSize, 1, FadeSeconds, SetBlur, this);
        }
        else if (instant)
            DisableBlurEffect();
        else if (isBlurred)
            blurTween = Tweens.Number(BlurTempSize, 0, FadeSeconds, SetBlur, this).OnEnd(DisableBlurEffect);
    }

    /// <summary>
    /// Takes a share from 0 to 1: 1 gives 2 * 1 * 4 = 8 pixels, and 0.5 gives 4.
    /// </summary>
    public void SetBlur(float value) => camera.Blur = MaxSize * value * PixelsPerSize;

    public void DisableBlurEffect()
    {
        isBlurred = false;
        camera.Blur = 0;
    }

    /// <summary>
    /// SetBlur and DisableBlurEffect need the camera, so it is fetched on creation, before events
    /// can arrive.
    /// </summary>
    protected override void Created() => camera = Object.GetRequired<Camera>();

    protected override void Enabled()
    {
        TutorialController.OnCurrentTutorialStepChanged += HandleOnCurrentTutorialStepChanged;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        GameController.OnRestart += DisableBlurEffect;
    }

    protected override void Disabled()
    {
        TutorialController.OnCurrentTutorialStepChanged -= HandleOnCurrentTutorialStepChanged;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        GameController.OnRestart -= DisableBlurEffect;
    }

    private void HandleOnCurrentTutorialStepChanged(int currentTutorialStep)
    {
        // Other steps leave the blur as it is; of these two, AfterIntro passes true and
        // FirstFights false.
        if (currentTutorialStep is TutorialSteps.AfterIntro or TutorialSteps.FirstFights)
            HandleOnActivateBlur(currentTutorialStep == TutorialSteps.AfterIntro, false);
    }

    private void HandleOnFeedbackScreenClosed() => HandleOnActivateBlur(false, true);

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        // The countdown at a match's first start passes false and leaves the blur alone.
        if (afterRespawn)
            HandleOnActivateBlur(false, true);
    }
}
