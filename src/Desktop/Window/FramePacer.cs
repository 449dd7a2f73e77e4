namespace Marchwyn.Desktop.Window;

using System.Diagnostics;

/// <summary>
/// Limits the frame rate by sleeping, for virtual screens and drivers on which vertical sync doesn't block.
/// </summary>
internal sealed class FramePacer
{
    private long last = Stopwatch.GetTimestamp();

    public int Rate { get; set; } = 60;

    public void Wait()
    {
        // slightly less than a full frame, so as never to miss the vertical sync
        var remaining = TimeSpan.FromSeconds(0.97 / Rate) - Stopwatch.GetElapsedTime(last);
        if (remaining > TimeSpan.FromMilliseconds(0.2))
            Thread.Sleep(remaining);
        last = Stopwatch.GetTimestamp();
    }
}
