namespace Marchwyn.UI;

/// <summary>Pops up each of the last seconds of a mission or a pause.</summary>
public sealed class UILiveMissionTimerWidget : Component
{
    public const int LastSeconds = 10;

    private const float PopSeconds = 0.9f;

    private Tween? pop;

    public Text TimerRichText { get; set; }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionTimerTicked += HandleOnLiveMissionTimerTicked;
        Reset();
    }

    protected override void Disabled() =>
        LiveMissionController.OnLiveMissionTimerTicked -= HandleOnLiveMissionTimerTicked;

    private void Reset()
    {
        pop?.Stop();
        TimerRichText.Object.LocalScale = Vector3.Zero;
        TimerRichText.Value = "";
    }

    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown)
    {
        Reset();
        if (timeSpan.TotalSeconds >= LastSeconds)
            return;
        TimerRichText.Value = $"{(int)timeSpan.TotalSeconds}";
        pop = TimerRichText.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutExpo);
    }
}
