namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>A timeline of tweens, pauses and callbacks. It can loop or ping-pong.</summary>
public sealed class Sequence : Tween
{
    private readonly List<Tween> children = [];
    private float lastTime;
    private int currentLoop;

    internal Sequence(Destroyable? target)
        : base(target, 0) => base.Ease(Tweening.Ease.Linear);

    /// <summary>Inserts a tween at a time, overlapping whatever else runs then.</summary>
    public Sequence Insert(float startTime, Tween child)
    {
        child.IsPartOfSequence = true;
        child.StartTime = startTime;
        children.Add(child);
        Duration = Math.Max(Duration, startTime + child.TotalDuration);
        return this;
    }

    public Sequence Append(Tween child) => Insert(Duration, child);

    /// <summary>Adds a tween that starts together with the previous one.</summary>
    public Sequence Join(Tween child) => Insert(children.Count == 0 ? 0 : children[^1].StartTime, child);

    public Sequence AppendPause(float seconds)
    {
        Duration += seconds;
        return this;
    }

    [PublicAPI]
    public Sequence AppendCall(Action action) => InsertCall(Duration, action);

    public Sequence InsertCall(float startTime, Action action) => Insert(startTime, new Callback().OnStart(action));

    private protected override void CaptureStart() { }

    internal override void Rewind()
    {
        RewindChildren();
        currentLoop = 0;
        base.Rewind();
    }

    private protected override void EnterLoop(int loop)
    {
        if (loop == currentLoop)
            return;
        // finish the previous loop before the next one starts
        Apply(IsPingPong && currentLoop % 2 == 1 ? 0 : 1);
        if (!IsPingPong)
            RewindChildren();
        currentLoop = loop;
    }

    private protected override void Apply(float fraction)
    {
        float time = fraction * Duration;
        if (time >= lastTime)
        {
            foreach (var child in children)
                if (time >= child.StartTime)
                    child.Seek(time - child.StartTime);
        }
        else
            SeekBackwards(time);
        lastTime = time;
    }

    /// <summary>Seeks backwards, undoing the last child first.</summary>
    private void SeekBackwards(float time)
    {
        for (int i = children.Count - 1; i >= 0; i--)
        {
            var child = children[i];
            if (time >= child.StartTime)
                child.Seek(time - child.StartTime);
            else if (lastTime >= child.StartTime)
                child.Rewind();
        }
    }

    private void RewindChildren()
    {
        SeekBackwards(-1);
        lastTime = 0;
    }

    /// <summary>A zero-length tween that carries a callback.</summary>
    private sealed class Callback() : Tween(null, 0)
    {
        private protected override void CaptureStart() { }

        private protected override void Apply(float fraction) { }
    }
}
