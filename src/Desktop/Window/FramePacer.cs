namespace Marchwyn.Desktop.Window;

using System.Diagnostics;

/// <summary>
/// Keeps frames at the display's rate. Mostly the display itself does that; where it doesn't hold back, on virtual
/// screens and with some drivers, the rest of a frame's time is slept away.
/// </summary>
internal sealed class FramePacer
{
    private long last = Stopwatch.GetTimestamp();

    public int Rate { get; set; } = 60;

    public void Wait()
    {
        // a little less than a frame's time, so as never to miss the display's own beat
        var left = TimeSpan.FromSeconds(0.97 / Rate) - Stopwatch.GetElapsedTime(last);
        if (left > TimeSpan.FromMilliseconds(0.2))
            Thread.Sleep(left);
        last = Stopwatch.GetTimestamp();
    }
}
