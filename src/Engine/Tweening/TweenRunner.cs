namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Runtime;

/// <summary>
/// Runs all tweens, after routines and before animations. Of two on one property the later one wins each frame.
/// </summary>
internal sealed class TweenRunner
{
    private readonly List<Tween> running = new(128);

    /// <summary>Adds a tween unless it is still in the list, as one that restarts right after ending is.</summary>
    public void Add(Tween tween)
    {
        if (!tween.IsRegistered)
            running.Add(tween);
        tween.IsRegistered = true;
    }

    public void Update()
    {
        float delta = Time.Delta;
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (!running[i].IsPartOfSequence)
                running[i].Advance(delta);
        running.RemoveAll(static tween => !(tween.IsRegistered = !tween.IsDone && !tween.IsPartOfSequence));
    }

    /// <summary>Stops or completes all matching tweens.</summary>
    public void StopWhere(Predicate<Tween> predicate, bool complete)
    {
        for (int i = 0; i < running.Count; i++)
            if (!running[i].IsDone && predicate(running[i]))
            {
                if (complete)
                    running[i].Complete();
                else
                    running[i].Stop();
            }
    }

    public void Clear() => running.Clear();
}
