/*
 * Hands sounds to worker threads that the first add starts. The waiting list is both the shared
 * state and the lock. Workers take from its front and call Sound.Load outside the lock, so adding
 * a sound doesn't wait for rendering. Close empties the list and wakes the workers so that they
 * can end.
 */
namespace Marchwyn.Engine.Audio;

/// <summary>Renders sounds on worker threads, requested sounds before preloaded ones.</summary>
internal sealed class SoundQueue
{
    // two, so that a click doesn't wait for a piece of music
    private const int Workers = 2;

    private readonly LinkedList<Sound> waiting = [];
    private bool isWorking;
    private bool isClosed;

    public void AddFirst(Sound sound)
    {
        lock (waiting)
        {
            waiting.Remove(sound);
            waiting.AddFirst(sound);
            Wake();
        }
    }

    /// <summary>
    /// A sound that already waits keeps its place, so one moved up by AddFirst isn't put back.
    /// </summary>
    public void AddLast(Sound sound)
    {
        lock (waiting)
        {
            if (!waiting.Contains(sound))
                waiting.AddLast(sound);
            Wake();
        }
    }

    public void Close()
    {
        lock (waiting)
        {
            isClosed = true;
            waiting.Clear();
            Monitor.PulseAll(waiting);
        }
    }

    /// <summary>
    /// The caller must hold the lock, since Monitor.Pulse throws without it.
    /// </summary>
    private void Wake()
    {
        Monitor.Pulse(waiting);
        if (isWorking || isClosed)
            return;
        isWorking = true;
        for (int i = 0; i < Workers; i++)
            new Thread(Render)
            {
                IsBackground = true,
                Priority = ThreadPriority.BelowNormal,
                Name = "sounds",
            }.Start();
    }

    private void Render()
    {
        while (Next() is { } sound)
            sound.Load();
    }

    private Sound? Next()
    {
        lock (waiting)
        {
            // Checked again after each wake-up, because another worker may have taken the sound.
            while (waiting.First == null && !isClosed)
                Monitor.Wait(waiting);
            var next = waiting.First?.Value;
            if (next != null)
                waiting.RemoveFirst();
            return next;
        }
    }
}
