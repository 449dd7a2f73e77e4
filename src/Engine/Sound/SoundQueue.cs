/*
 * Calls Load on waiting sounds in a background thread that lives only while there is work.
 * AddFirst and AddLast queue a clip and start the thread through Work if none runs; Render takes
 * clips from the front until the list is empty. The lock on the list also guards isWorking.
 */
namespace Marchwyn.Engine;

/// <summary>Renders clips one after the other on a thread of its own, those that are about to be heard first.</summary>
internal sealed class SoundQueue
{
    private readonly LinkedList<Sound> waiting = [];
    private bool isWorking;

    public void AddFirst(Sound clip)
    {
        lock (waiting)
        {
            if (waiting.First?.Value == clip)
                return;
            // Moves a clip that already waits instead of queuing it twice.
            waiting.Remove(clip);
            waiting.AddFirst(clip);
            Work();
        }
    }

    public void AddLast(Sound clip)
    {
        lock (waiting)
        {
            if (!waiting.Contains(clip))
                waiting.AddLast(clip);
            Work();
        }
    }

    public void Clear()
    {
        lock (waiting)
            waiting.Clear();
    }

    /// <summary>
    /// Callers must hold the lock, or two threads could start.
    /// </summary>
    private void Work()
    {
        if (isWorking)
            return;
        isWorking = true;
        new Thread(Render) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "sounds" }.Start();
    }

    private void Render()
    {
        while (true)
        {
            Sound clip;
            lock (waiting)
            {
                if (waiting.First == null)
                {
                    // Reset under the lock that saw the empty list, so a clip added next starts a
                    // new thread.
                    isWorking = false;
                    return;
                }
                clip = waiting.First.Value;
                waiting.RemoveFirst();
            }
            // Outside the lock, so adding a clip needn't wait for a render.
            clip.Load();
        }
    }
}
