/*
 * Dims the screen behind the score frames and reports taps through a static event. Visibility
 * events of the two kinds of frame lead to FadeInOut, which switches the button at once but the
 * image only after a fade-out has ended. A change of game screen can also hide the backdrop
 * without a fade.
 */
namespace Marchwyn.UI;

/// <summary>The dark backdrop of the score frames; a tap on it closes them.</summary>
public sealed class UIScoreDarkBackground : Component
{
    public delegate void OnScoreDarkBackgroundTappedHandler();

    public static event OnScoreDarkBackgroundTappedHandler? OnScoreDarkBackgroundTapped;

    private Image image;
    private Button button;
    private Tween? tweener;
    private int siblings;

    public void ActionOnTap() => OnScoreDarkBackgroundTapped?.Invoke();

    public void FadeInOut(float targetFadeValue, float tweenDuration)
    {
        if (!Object.IsActive)
            return;
        // A fade-out may still have its delayed switch-off pending; without this, a fade-in
        // started within that half second would be turned off midway.
        CancelCalls(nameof(DisableImageAndButton));
        // The target decides the direction: 0.85 counts as showing and takes taps, while 0 stops
        // taps immediately, even though the image is still fading.
        button.IsEnabled = targetFadeValue > 0.5f;
        if (button.IsEnabled)
        {
            image.IsEnabled = true;
            // just behind the two frames
            Object.SiblingIndex = Math.Max(0, siblings - 2);
        }
        else
            CallLater(nameof(DisableImageAndButton), tweenDuration);
        // Only one tween may drive the image, otherwise the old one would pull towards its own
        // target.
        tweener?.Stop();
        tweener = image.FadeTo(targetFadeValue, tweenDuration);
    }

    public void DisableImageAndButton() => button.IsEnabled = image.IsEnabled = false;

    protected override void Created()
    {
        image = Object.GetRequired<Image>();
        button = Object.GetRequired<Button>();
        // Counted once at creation, so siblings added later do not change the index used when
        // fading in.
        siblings = Object.Parent?.ChildCount ?? 0;
    }

    /// <summary>
    /// The events are static, so each subscription here needs its counterpart in Disabled.
    /// </summary>
    protected override void Enabled()
    {
        UITweenFrame.OnHighScoreVisibilityChanged += HandleOnFrameVisibilityChanged;
        UITweenFrame.OnMissionVisibilityChanged += HandleOnFrameVisibilityChanged;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        FadeInOut(0, 0);
    }

    protected override void Disabled()
    {
        UITweenFrame.OnHighScoreVisibilityChanged -= HandleOnFrameVisibilityChanged;
        UITweenFrame.OnMissionVisibilityChanged -= HandleOnFrameVisibilityChanged;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
    }

    private void HandleOnFrameVisibilityChanged(bool isVisible) => FadeInOut(isVisible ? 0.85f : 0, 0.5f);

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        // Looks at the screen that was left, not the one passed in: only leaving the main screen
        // hides the backdrop.
        if (MainUIController.Instance.PreviousGameScreen == GameScreen.MainScreen)
            FadeInOut(0, 0);
    }
}
