namespace Marchwyn.UI;

/// <summary>What a player reads on the way into a match. It can also count down to the charge.</summary>
public sealed class UICountdown : Component
{
    private const float LoadingTextTop = 210;
    private const float CountdownTextTop = 80;
    private const float Side = 10;
    private const float SmallestSize = 20;
    private const float StepSeconds = 0.8f;
    private const float SmallestScale = 0.01f;
    private const int Steps = 4;

    private Text countdownText;
    private Rect textRectTransform;
    private Tween? textScaleTweener;
    private Tween? textRotateTweener;
    private int counter;

    public void SetText(string text, bool isLoading)
    {
        countdownText.Value = text;
        countdownText.SmallestSize = isLoading ? 0 : SmallestSize;
        textRectTransform.UpperRight = new Vector2(-Side, isLoading ? -LoadingTextTop : -CountdownTextTop);
    }

    /// <summary>3, 2, 1, and off they go.</summary>
    public void StartCountdown()
    {
        counter = Steps;
        PlayCountdown();
    }

    public void PlayCountdown()
    {
        // no step is ever seen before it pops up
        Object.LocalScale = new Vector3(SmallestScale);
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

    protected override void Created() => (countdownText, textRectTransform) = (Object.Need<Text>(), Object.Rect);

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
        KillTweener();
        if (counter != 0)
            PlayCountdown();
    }
}
