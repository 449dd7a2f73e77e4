namespace Marchwyn.Core;

public sealed partial class PerformanceMonitorController : Component
{
    public delegate void OnPerformanceViolationHandler();

    /// <summary>This device or its connection has been too slow for a while.</summary>
    public static event OnPerformanceViolationHandler? OnPerformanceViolation;

    /// <summary>Seconds between two samples.</summary>
    public float Frequency { get; set; } = 1;
    public int TargetMinFramesPerSec { get; set; } = 30;

    /// <summary>Milliseconds.</summary>
    public int TargetMaxPing { get; set; } = 250;

    /// <summary>So many bad samples in a row are too many.</summary>
    public int MaxViolations { get; set; } = 10;

    public int FramesPerSec { get; private set; }
    public int CurrentPing { get; private set; }
}
