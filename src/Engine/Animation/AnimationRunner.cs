namespace Marchwyn.Engine;

/// <summary>Something that moves by itself every frame while its object is active: flip-books, state machines, particles.</summary>
internal interface IAnimated
{
    void Advance(float seconds);
}

/// <summary>Runs flip-books, state machines and particles, after tweens.</summary>
internal sealed class AnimationRunner
{
    private readonly List<IAnimated?> running = new(512);

    public void Add(IAnimated thing) => running.Add(thing);

    public void Remove(IAnimated thing)
    {
        int place = running.IndexOf(thing);
        if (place >= 0)
            running[place] = null;
    }

    public void Run()
    {
        float delta = Time.Delta;
        int count = running.Count;
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            if (running[i] is not { } thing)
                continue;
            try
            {
                thing.Advance(delta);
            }
            catch (Exception fault)
            {
                Guard.Report(thing, fault);
            }
            // it may have gone meanwhile
            running[kept++] = running[i];
        }
        running.RemoveRange(kept, count - kept);
    }
}
