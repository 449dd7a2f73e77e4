/*
 * Drives the overlay text through its loading state and then the steps 3, 2, 1 and go. Each call
 * of PlayCountdown shows one step and starts a scale and a rotation tween; when the scale tween
 * ends, OnScaleTextComplete plays the next step until counter is 0. SetText lays the text out for
 * either state, using the components that Created caches.
 */
namespace Marchwyn.UI;

/// <summary>The text of the match entry overlay: a loading message or a countdown.</summary>
public sealed class UICountdown : Component
{
    private const float LoadingTextTop = 210;
    private const float CountdownTextTop = 80;
    private const float SideMargin = 10;
    private const float MinTextSize = 20;
    private const float StepSeconds = 0.8f;
    private const float MinScale = 0.01f;
    /// <summary>
    /// One more than the first number shown, because PlayCountdown decrements before it writes: 4
    /// gives 3, 2, 1 and then the go text at 0.
    /// </summary>
    private const int Steps = 4;

    private Text countdownText;
    private Rect textRectTransform;
    private Tween? textScaleTweener;
    private Tween? textRotateTweener;
    private int counter;

    public void SetText(string text, bool isLoading)
    {
        countdownText.Value = text;
        countdownText.MinSize = isLoading ? 0 : MinTextSize;
        textRectTransform.UpperRight = new Vector2(-SideMargin, isLoading ? -LoadingTextTop : -CountdownTextTop);
    }

    /// <summary>Counts down from 3 to the start.</summary>
    [PublicAPI]
    public void StartCountdown()
    {
        counter = Steps;
        PlayCountdown();
    }

    public void PlayCountdown()
    {
        // each step is invisible until it scales up
        Object.LocalScale = new Vector3(MinScale);
        counter--;
        if (counter > 0)
            SetText($"{counter}", false);
        else if (counter == 0)
            SetText(Helpers.GetLocalizedString("Countdown.Go"), false);
        textScaleTweener = Object.ScaleTo(1, StepSeconds).Ease(Ease.OutQuint).OnEnd(OnScaleTextComplete);
        textRotateTweener = Object.PunchRotation(new Vector3(0, 0, 5), StepSeconds);
    }

    public void KillTweener()
    {
        textScaleTweener?.Stop();
        textRotateTweener?.Stop();
    }

    protected override void Created() => (countdownText, textRectTransform) = (Object.GetRequired<Text>(), Object.Rect);

    protected override void Enabled()
    {
        StopRoutines();
        Object.LocalScale = Vector3.One;
        SetText(Helpers.GetLocalizedString("Countdown.Loading"), true);
        LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;
    }

    protected override void Disabled() => LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;

    private void HandleOnMatchCountdownStarted() => SetText("", true);

    private void OnScaleTextComplete()
    {
        // Stops the rotation as well, so that it cannot run on into the next step's rotation.
        KillTweener();
        // At 0 the go text has just been played, so the chain ends with it at full scale.
        if (counter != 0)
            PlayCountdown();
    }
}
