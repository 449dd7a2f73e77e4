namespace Marchwyn.Engine;

/// <summary>Runs all tweens, after routines and before animations. Of two on one property the later one wins each frame.</summary>
internal sealed class TweenRunner
{
    private readonly List<Tween> running = new(128);

    public void Add(Tween tween) => running.Add(tween);

    public void Run()
    {
        float delta = Time.Delta;
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (!running[i].IsPartOfSequence)
                running[i].Advance(delta);
        running.RemoveAll(static tween => tween.IsDone || tween.IsPartOfSequence);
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
