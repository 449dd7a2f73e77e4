namespace Marchwyn.UI;

/// <summary>Pops up each of the last seconds of a mission or a pause.</summary>
public sealed class UILiveMissionTimerWidget : Component
{
    public const int LastSeconds = 10;

    private const float PopSeconds = 0.9f;
    private static readonly TimeSpan OneSecond = TimeSpan.FromSeconds(1);

    private Tween? pop;

    public Text TimerRichText { get; set; }

    /// <summary>
    /// What the last tick reported, for a clock that appears between two of them; null while no time runs.
    /// </summary>
    public static TimeSpan? LastTick
    {
        get
        {
            var missions = LiveMissionController.Instance;
            return missions.IsMissionRunning ? missions.GetTimeLeftInMission() + OneSecond
                : missions.IsCheckNextMissionStartTimerRunning ? missions.GetTimeTillNextLiveMission() + OneSecond
                : null;
        }
    }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionTimerTicked += HandleOnLiveMissionTimerTicked;
        Reset();
        if (LastTick is { } left)
            Show(left);
    }

    protected override void Disabled() =>
        LiveMissionController.OnLiveMissionTimerTicked -= HandleOnLiveMissionTimerTicked;

    private void Reset()
    {
        pop?.Stop();
        TimerRichText.Object.LocalScale = Vector3.Zero;
        TimerRichText.Value = "";
    }

    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown) => Show(timeSpan);

    private void Show(TimeSpan timeSpan)
    {
        Reset();
        if (timeSpan.TotalSeconds >= LastSeconds)
            return;
        TimerRichText.Value = $"{(int)timeSpan.TotalSeconds}";
        pop = TimerRichText.Object.ScaleTo(1, PopSeconds).Ease(Ease.OutExpo);
    }
}
