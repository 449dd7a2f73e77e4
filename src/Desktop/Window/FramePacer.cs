namespace Marchwyn.Desktop.Window;

using System.Diagnostics;

/// <summary>
/// Limits the frame rate by sleeping, for virtual screens and drivers on which vertical sync doesn't block.
/// </summary>
internal sealed class FramePacer
{
    /// <summary>How much of its time a frame may take on average before it counts as late.</summary>
    private const double LateShare = 0.75;
    private const int LateSeconds = 5;

    private long last = Stopwatch.GetTimestamp();
    private long lateSince = -LateSeconds * Stopwatch.Frequency;
    private double averageSeconds;

    public int Rate { get; set; } = 60;

    /// <summary>Whether frames have lately taken most of the time that they have, or more.</summary>
    public bool IsLate => Stopwatch.GetElapsedTime(lateSince).TotalSeconds < LateSeconds;

    /// <summary>Notes how long a frame took, without waiting. A single long one, as while loading, changes little.</summary>
    public void Record(TimeSpan frame)
    {
        averageSeconds += (Math.Min(frame.TotalSeconds, 2.0 / Rate) - averageSeconds) / 8;
        if (averageSeconds * Rate > LateShare)
            lateSince = Stopwatch.GetTimestamp();
    }

    public void Wait()
    {
        // slightly less than a full frame, so as never to miss the vertical sync
        var remaining = TimeSpan.FromSeconds(0.97 / Rate) - Stopwatch.GetElapsedTime(last);
        if (remaining > TimeSpan.FromMilliseconds(0.2))
            Thread.Sleep(remaining);
        last = Stopwatch.GetTimestamp();
    }
}
