namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Runtime;

/// <summary>Runs all tweens, after routines and before animations. Of two on one property the later one wins each frame.</summary>
internal sealed class TweenRunner
{
    private readonly List<Tween> running = new(128);

    /// <summary>Adds it unless it is still listed: one may begin anew as soon as it has ended.</summary>
    public void Add(Tween tween)
    {
        if (!tween.IsListed)
            running.Add(tween);
        tween.IsListed = true;
    }

    public void Run()
    {
        float delta = Time.Delta;
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (!running[i].IsPartOfSequence)
                running[i].Advance(delta);
        running.RemoveAll(static tween => !(tween.IsListed = !tween.IsDone && !tween.IsPartOfSequence));
    }

    /// <summary>Ends all that fit: where they stand, or at their goals.</summary>
    public void End(Predicate<Tween> which, bool atGoal)
    {
        for (int i = 0; i < running.Count; i++)
            if (!running[i].IsDone && which(running[i]))
            {
                if (atGoal)
                    running[i].Complete();
                else
                    running[i].Stop();
            }
    }

    public bool Any(Predicate<Tween> which) => running.Exists(tween => !tween.IsDone && which(tween));

    public void Clear() => running.Clear();
}
