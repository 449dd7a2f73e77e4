namespace Marchwyn.Desktop.Art.Baking;

using System.Collections.Concurrent;
using System.Diagnostics;
using Marchwyn.Engine.Runtime;

/// <summary>How soon an image is needed.</summary>
internal enum BakePriority
{
    /// <summary>Glyphs are quickly done, and changing numbers must not wait until a resized window is rebaked.</summary>
    Text,

    /// <summary>Missing panels look as broken as missing glyphs, so a frame waits briefly for both.</summary>
    Interface,

    /// <summary>A unit's first frame: it is invisible until then.</summary>
    Unit,

    /// <summary>Needed in the world, where the previous sprite is shown meanwhile.</summary>
    World,

    /// <summary>Baked again for a resized window, and shown in its old size until then.</summary>
    Resized,

    /// <summary>Not needed yet.</summary>
    Prefetch,
}

/// <summary>Runs bake jobs on worker threads, by priority.</summary>
internal sealed class BakeQueue : IDisposable
{
    // More are hardly faster, and take the processors from the drawing of the frames.
    private const int Workers = 2;

    /// <summary>How many finished images may wait for their upload before nothing is baked ahead any more.</summary>
    private const int MaxWaiting = 24;

    private readonly object gate = new();
    private readonly Queue<BakeJob>[] pending =
    [
        .. Enum.GetValues<BakePriority>().Select(static _ => new Queue<BakeJob>()),
    ];
    private readonly int[] unfinished = new int[Enum.GetValues<BakePriority>().Length];
    private readonly ConcurrentQueue<BakeJob> finished = new();
    private readonly ConcurrentQueue<BakeJob> notUrgent = new();
    private bool isClosed;

    public BakeQueue()
    {
        for (int i = 0; i < Workers; i++)
            new Thread(Work)
            {
                IsBackground = true,
                Name = "Baker",
                Priority = ThreadPriority.BelowNormal,
            }.Start();
    }

    public void Add(BakeJob job, BakePriority priority)
    {
        lock (gate)
        {
            pending[(int)priority].Enqueue(job);
            unfinished[(int)priority]++;
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>Jobs for what is still invisible come before all others.</summary>
    public bool TryDequeueFinished(bool isUrgentOnly, out BakeJob? job) =>
        finished.TryDequeue(out job) || (!isUrgentOnly && TryDequeueNotUrgent(out job));

    /// <summary>
    /// Blocks until all jobs of this or a higher priority are done, or until the timeout. The caller runs UI jobs
    /// itself, because all workers may be busy with large images.
    /// </summary>
    public void Wait(BakePriority priority, TimeSpan timeout)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < timeout && Dequeue(BakePriority.Interface, out int level) is { } job)
            Work(job, level);
        lock (gate)
            while (
                unfinished.AsSpan(0, (int)priority + 1).ContainsAnyExcept(0)
                && timeout - Stopwatch.GetElapsedTime(start) is { Ticks: > 0 } remaining
            )
                Monitor.Wait(gate, remaining);
    }

    public void Dispose()
    {
        lock (gate)
        {
            isClosed = true;
            Monitor.PulseAll(gate);
        }
    }

    private bool TryDequeueNotUrgent(out BakeJob? job)
    {
        if (!notUrgent.TryDequeue(out job))
            return false;
        if (notUrgent.Count == MaxWaiting / 2)
            lock (gate)
                Monitor.PulseAll(gate);
        return true;
    }

    private void Work()
    {
        while (WaitForJob(out int level) is { } job)
            Work(job, level);
    }

    private void Work(BakeJob job, int level)
    {
        if (job.TryClaim())
        {
            TryRasterize(job);
            (level >= (int)BakePriority.Resized ? notUrgent : finished).Enqueue(job);
        }
        lock (gate)
            if (--unfinished[level] == 0)
                Monitor.PulseAll(gate);
    }

    /// <summary>A file that can't be read costs its image; an exception on a worker thread would cost the game.</summary>
    private static void TryRasterize(BakeJob job)
    {
        try
        {
            job.Rasterize();
        }
        catch (Exception exception)
        {
            Log.Error($"an image can't be baked: {exception}");
        }
    }

    /// <summary>Returns null once the queue is disposed.</summary>
    private BakeJob? WaitForJob(out int level)
    {
        lock (gate)
        {
            while (!isClosed)
            {
                var lowest = notUrgent.Count < MaxWaiting ? BakePriority.Prefetch : BakePriority.World;
                if (Dequeue(lowest, out level) is { } job)
                    return job;
                Monitor.Wait(gate);
            }
        }
        level = 0;
        return null;
    }

    private BakeJob? Dequeue(BakePriority lowest, out int level)
    {
        lock (gate)
            for (level = 0; level <= (int)lowest; level++)
                if (pending[level].TryDequeue(out var job))
                    return job;
        level = 0;
        return null;
    }
}
