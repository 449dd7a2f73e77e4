namespace Marchwyn.Desktop.Window;

using System.Diagnostics;

/// <summary>Times uncapped frames for some seconds and reports their cost.</summary>
internal sealed class FrameBenchmark(double seconds)
{
    /// <summary>The JIT compiler is still optimising for a while after loading and baking.</summary>
    private const double WarmUpSeconds = 3;

    private readonly List<double> frames = new(100_000);
    private long start = Stopwatch.GetTimestamp();
    private long last;
    private long allocated;
    private long allocationFreeFrames;
    private TimeSpan processorTime;

    /// <summary>Called once per frame; returns true when the time is up.</summary>
    /// <param name="isLoading">The warm-up starts once this is false.</param>
    public bool RecordFrame(bool isLoading)
    {
        if (isLoading && frames.Count == 0)
            start = Stopwatch.GetTimestamp();
        long now = Stopwatch.GetTimestamp(),
            bytes = GC.GetAllocatedBytesForCurrentThread();
        double elapsed = Stopwatch.GetElapsedTime(start, now).TotalSeconds;
        if (elapsed > WarmUpSeconds)
        {
            if (frames.Count == 0)
                processorTime = -System.Environment.CpuUsage.TotalTime;
            frames.Add(Stopwatch.GetElapsedTime(last, now).TotalMilliseconds);
            if (bytes == allocated)
                allocationFreeFrames++;
        }
        (last, allocated) = (now, bytes);
        if (elapsed < WarmUpSeconds + seconds)
            return false;
        processorTime += System.Environment.CpuUsage.TotalTime;
        return true;
    }

    public override string ToString()
    {
        if (frames.Count == 0)
            return "closed before a frame was measured";
        frames.Sort();
        return $"{frames.Count} frames: {frames.Average():0.0} ms on average, "
            + $"{frames[frames.Count / 2]:0.00} median, {frames[frames.Count / 20]:0.0} at the 5th percentile, "
            + $"{frames[frames.Count * 95 / 100]:0.0} at the 95th, {frames[frames.Count * 99 / 100]:0.0} at the 99th, "
            + $"{processorTime.TotalMilliseconds / frames.Count:0.0} of CPU time; "
            + $"{100.0 * allocationFreeFrames / frames.Count:0} of 100 allocated nothing";
    }
}
