namespace Marchwyn.Desktop.Art.Baking;

using System.Collections.Concurrent;
using System.Diagnostics;

/// <summary>How soon a picture must be there.</summary>
internal enum Urgency
{
    /// <summary>A text with gaps or a panel without its face looks broken: a frame waits for these a little.</summary>
    Interface,

    /// <summary>Missing on the battlefield, where the last picture stands in.</summary>
    Battlefield,

    /// <summary>Not missing yet.</summary>
    Ahead,
}

/// <summary>Paints in the background, the most urgent first.</summary>
internal sealed class PaintQueue : IDisposable
{
    private readonly object gate = new();
    private readonly Queue<BakeJob>[] waiting = [new(), new(), new()];
    private readonly int[] unfinished = new int[3];
    private readonly ConcurrentQueue<BakeJob> painted = new();
    private bool isClosed;

    public PaintQueue()
    {
        // one processor is left to the game itself
        for (int i = 0; i < Math.Max(1, System.Environment.ProcessorCount - 1); i++)
            new Thread(Paint)
            {
                IsBackground = true,
                Name = "Painter",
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
    /// Waits until all that is as urgent as this or more is painted, or for so long. The caller lends a hand with the
    /// interface: the others may all be busy with something large.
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

    /// <summary>Null when the game has ended.</summary>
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
