namespace Marchwyn.UI;

/// <summary>Puts its camera out of focus behind the first dialogs of the tutorial.</summary>
public sealed class BlurController : Component
{
    private const float FadeSeconds = 0.5f;
    private const float FullSize = 2;

    /// <summary>Pixels of the screen for a blur of size 1.</summary>
    private const float Pixels = 4;

    private Camera camera;
    private Tween? blurTween;
    private bool isBlurred;

    /// <summary>Where each fade begins.</summary>
    public float BlurTempSize { get; set; }

    public void HandleOnActivateBlur(bool activateBlur, bool instant)
    {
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

    public void SetBlur(float value) => camera.Blur = FullSize * value * Pixels;

    public void DisableBlurEffect()
    {
        isBlurred = false;
        camera.Blur = 0;
    }

    protected override void Created() => camera = Object.Need<Camera>();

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
        if (currentTutorialStep is 1 or 2)
            HandleOnActivateBlur(currentTutorialStep == 1, false);
    }

    private void HandleOnFeedbackScreenClosed() => HandleOnActivateBlur(false, true);

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        if (afterRespawn)
            HandleOnActivateBlur(false, true);
    }
}
