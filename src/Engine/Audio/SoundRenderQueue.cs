/*
 * Keeps requested sounds in a list, guarded by a lock on that list, for background threads that
 * start with the first request. Each thread takes the front sound, loads it outside the lock and
 * then waits for more until Close wakes it to end.
 */
namespace Marchwyn.Engine.Audio;

/// <summary>Loads requested sounds on worker threads, the latest request first.</summary>
internal sealed class SoundRenderQueue
{
    // two, so that a click doesn't wait for a piece of music
    private const int WorkerCount = 2;

    private readonly LinkedList<Sound> pending = [];
    private bool hasStartedWorkers;
    /// <summary>
    /// Volatile because IsClosed reads it without the lock; SoundLibrary does so between the sounds
    /// it prepares.
    /// </summary>
    private volatile bool isClosed;

    public bool IsClosed => isClosed;

    public void AddFirst(Sound sound)
    {
        lock (pending)
        {
            // Moves a repeated request up instead of queuing it twice: with A, B pending, adding B
            // gives B, A.
            pending.Remove(sound);
            pending.AddFirst(sound);
            SignalWorkers();
        }
    }

    public void Close()
    {
        lock (pending)
        {
            isClosed = true;
            pending.Clear();
            Monitor.PulseAll(pending);
        }
    }

    private void SignalWorkers()
    {
        Monitor.Pulse(pending);
        if (hasStartedWorkers || isClosed)
            return;
        hasStartedWorkers = true;
        for (int i = 0; i < WorkerCount; i++)
            new Thread(WorkerLoop)
            {
                IsBackground = true,
                Priority = ThreadPriority.BelowNormal,
                Name = "sounds",
            }.Start();
    }

    private void WorkerLoop()
    {
        while (WaitForNext() is { } sound)
            sound.Load();
    }

    private Sound? WaitForNext()
    {
        lock (pending)
        {
            while (pending.First == null && !isClosed)
                Monitor.Wait(pending);
            // Null only when the queue is closed and empty, which ends WorkerLoop.
            var next = pending.First?.Value;
            if (next != null)
                pending.RemoveFirst();
            return next;
        }
    }
}
