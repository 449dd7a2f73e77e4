namespace Marchwyn.Core;

/// <summary>
/// Checks during a match whether this device is fast enough to be the master. The thresholds are relaxed after each
/// violation.
/// </summary>
public sealed class PerformanceMonitorController : Component
{
    private const int FrameRateRelaxation = 5;
    private const int PingRelaxation = 50;

    public delegate void OnPerformanceViolationHandler();

    /// <summary>This device or its connection has been too slow for a while.</summary>
    public static event OnPerformanceViolationHandler? OnPerformanceViolation;

    private Routine? sampling;
    private int violations;

    /// <summary>Seconds between two samples.</summary>
    public float Frequency { get; set; } = 1;
    public int TargetMinFramesPerSec { get; set; } = 30;

    /// <summary>Milliseconds.</summary>
    public int TargetMaxPing { get; set; } = 250;

    /// <summary>The number of consecutive bad samples that raises the event.</summary>
    public int MaxViolations { get; set; } = 10;

    public int FramesPerSec { get; private set; }
    public int CurrentPing { get; private set; }

    protected override void Enabled() => TimeController.OnTimeIsRunning += HandleOnTimeIsRunning;

    protected override void Disabled()
    {
        TimeController.OnTimeIsRunning -= HandleOnTimeIsRunning;
        sampling?.Stop();
    }

    private void HandleOnTimeIsRunning(bool isRunning)
    {
        violations = 0;
        sampling?.Stop();
        sampling = StartRoutine(Sample());
    }

    private IEnumerator<Wait> Sample()
    {
        while (true)
        {
            var (frames, start) = (Time.FrameCount, Time.Real);
            yield return Wait.Seconds(Frequency);
            CurrentPing = Multiplayer.Client.Statistics.RoundTripMilliseconds;
            FramesPerSec = (int)MathF.Round((Time.FrameCount - frames) / (Time.Real - start));
            RecordSample(FramesPerSec < TargetMinFramesPerSec || CurrentPing > TargetMaxPing);
        }
    }

    private void RecordSample(bool isBad)
    {
        violations = isBad ? violations + 1 : 0;
        if (violations < MaxViolations)
            return;
        OnPerformanceViolation?.Invoke();
        violations = 0;
        TargetMinFramesPerSec -= FrameRateRelaxation;
        TargetMaxPing += PingRelaxation;
    }
}
