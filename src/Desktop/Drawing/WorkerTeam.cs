namespace Marchwyn.Desktop.Drawing;

/// <summary>Threads that share the pieces of one task at a time with the caller.</summary>
internal sealed class WorkerTeam : IDisposable
{
    private readonly SemaphoreSlim starts = new(0);
    private readonly SemaphoreSlim ends = new(0);
    private readonly int workers;
    private Action<int, int> task = static (_, _) => { };
    private int untaken;
    private int unfinished;
    private volatile bool isDisposed;

    /// <param name="size">How many threads work at once, with the caller's.</param>
    public WorkerTeam(int size)
    {
        workers = size - 1;
        for (int i = 1; i <= workers; i++)
        {
            int worker = i;
            new Thread(() => Work(worker)) { IsBackground = true, Name = "Drawing" }.Start();
        }
    }

    /// <summary>Calls a task for every piece, and returns when all are done.</summary>
    /// <param name="task">Gets the piece's number and the thread's; the caller is thread 0.</param>
    public void Run(int pieces, Action<int, int> task)
    {
        if (pieces == 0)
            return;
        this.task = task;
        unfinished = pieces;
        // last, because a thread that woke too late for the previous task may take a piece at once
        Volatile.Write(ref untaken, pieces);
        if (workers > 0)
            starts.Release(workers);
        Share(0);
        ends.Wait();
    }

    public void Dispose()
    {
        isDisposed = true;
        if (workers > 0)
            starts.Release(workers);
    }

    private void Work(int worker)
    {
        while (true)
        {
            starts.Wait();
            if (isDisposed)
                return;
            Share(worker);
        }
    }

    private void Share(int worker)
    {
        for (int piece; (piece = Interlocked.Decrement(ref untaken)) >= 0; )
        {
            task(piece, worker);
            if (Interlocked.Decrement(ref unfinished) == 0)
                ends.Release();
        }
    }
}
