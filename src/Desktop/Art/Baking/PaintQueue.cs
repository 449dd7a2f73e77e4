namespace Marchwyn.Desktop;

using System.Collections.Concurrent;

/// <summary>Paints in the background: first what is missing on the screen, then what will soon be wanted.</summary>
internal sealed class PaintQueue : IDisposable
{
    private readonly Lock gate = new();
    private readonly Queue<BakeJob> wanted = new();
    private readonly Queue<BakeJob> ahead = new();
    private readonly ConcurrentQueue<BakeJob> painted = new();
    private readonly SemaphoreSlim waiting = new(0);
    private readonly ManualResetEventSlim isComplete = new(true);
    private int missing;
    private volatile bool isClosed;

    public PaintQueue()
    {
        // one processor is left to the game itself
        for (int i = 0; i < Math.Max(1, System.Environment.ProcessorCount - 1); i++)
            new Thread(Paint) { IsBackground = true, Name = "Painter", Priority = ThreadPriority.BelowNormal }.Start();
    }

    public void Add(BakeJob job)
    {
        lock (gate)
        {
            wanted.Enqueue(job);
            missing++;
            isComplete.Reset();
        }
        waiting.Release();
    }

    public void AddAhead(BakeJob job)
    {
        lock (gate)
            ahead.Enqueue(job);
        waiting.Release();
    }

    public bool TryTakePainted(out BakeJob? job) => painted.TryDequeue(out job);

    /// <summary>Waits until nothing is missing on the screen, or for so long; true when there is something to fetch.</summary>
    public bool Wait(TimeSpan most)
    {
        isComplete.Wait(most);
        return !painted.IsEmpty;
    }

    public void Dispose()
    {
        isClosed = true;
        waiting.Release(System.Environment.ProcessorCount);
    }

    private void Paint()
    {
        while (true)
        {
            waiting.Wait();
            if (isClosed)
                return;
            bool isMissing;
            BakeJob job;
            lock (gate)
            {
                isMissing = wanted.Count > 0;
                job = isMissing ? wanted.Dequeue() : ahead.Dequeue();
            }
            if (job.Take())
            {
                job.Paint();
                painted.Enqueue(job);
            }
            if (isMissing)
                CountDown();
        }
    }

    private void CountDown()
    {
        lock (gate)
            if (--missing == 0)
                isComplete.Set();
    }
}
