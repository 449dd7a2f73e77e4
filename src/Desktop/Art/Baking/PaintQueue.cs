namespace Marchwyn.Desktop.Art.Baking;

using System.Collections.Concurrent;
using System.Diagnostics;

/// <summary>How soon an image is needed.</summary>
internal enum Urgency
{
    /// <summary>Missing glyphs or panels look broken, so a frame waits briefly for these.</summary>
    Interface,

    /// <summary>Needed on the battlefield, where the previous sprite is shown meanwhile.</summary>
    Battlefield,

    /// <summary>Not needed yet.</summary>
    Ahead,
}

/// <summary>Runs bake jobs on worker threads, by priority.</summary>
internal sealed class PaintQueue : IDisposable
{
    private readonly object gate = new();
    private readonly Queue<BakeJob>[] waiting = [new(), new(), new()];
    private readonly int[] unfinished = new int[3];
    private readonly ConcurrentQueue<BakeJob> painted = new();
    private bool isClosed;

    public PaintQueue()
    {
        // leave one processor for the main thread
        for (int i = 0; i < Math.Max(1, System.Environment.ProcessorCount - 1); i++)
            new Thread(Paint)
            {
                IsBackground = true,
                Name = "Baker",
                Priority = ThreadPriority.BelowNormal,
            }.Start();
    }

    public void Add(BakeJob job, Urgency urgency)
    {
        lock (gate)
        {
            waiting[(int)urgency].Enqueue(job);
            unfinished[(int)urgency]++;
            Monitor.PulseAll(gate);
        }
    }

    public bool TryTakePainted(out BakeJob? job) => painted.TryDequeue(out job);

    /// <summary>
    /// Blocks until all jobs of this or a higher priority are done, or until the timeout. The caller runs UI jobs
    /// itself, because all workers may be busy with large images.
    /// </summary>
    public void Wait(Urgency urgency, TimeSpan most)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < most && Take(Urgency.Interface, out int level) is { } job)
            Paint(job, level);
        lock (gate)
            while (
                unfinished.AsSpan(0, (int)urgency + 1).ContainsAnyExcept(0)
                && most - Stopwatch.GetElapsedTime(start) is { Ticks: > 0 } left
            )
                Monitor.Wait(gate, left);
    }

    public void Dispose()
    {
        lock (gate)
        {
            isClosed = true;
            Monitor.PulseAll(gate);
        }
    }

    private void Paint()
    {
        while (WaitForJob(out int level) is { } job)
            Paint(job, level);
    }

    private void Paint(BakeJob job, int level)
    {
        if (job.Take())
        {
            job.Paint();
            painted.Enqueue(job);
        }
        lock (gate)
            if (--unfinished[level] == 0)
                Monitor.PulseAll(gate);
    }

    /// <summary>Returns null once the queue is disposed.</summary>
    private BakeJob? WaitForJob(out int level)
    {
        lock (gate)
        {
            while (!isClosed)
            {
                if (Take(Urgency.Ahead, out level) is { } job)
                    return job;
                Monitor.Wait(gate);
            }
        }
        level = 0;
        return null;
    }

    private BakeJob? Take(Urgency least, out int level)
    {
        lock (gate)
            for (level = 0; level <= (int)least; level++)
                if (waiting[level].TryDequeue(out var job))
                    return job;
        level = 0;
        return null;
    }
}
