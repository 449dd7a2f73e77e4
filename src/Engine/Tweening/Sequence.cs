namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>A timeline of tweens, pauses and callbacks. It can loop or ping-pong.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float StartTime, Tween Child)> parts = [];
    private float shown;
    private int run;

    internal Sequence(Thing? target)
        : base(target, 0) => base.Ease(Tweening.Ease.Linear);

    /// <summary>Inserts a tween at a time, overlapping whatever else runs then.</summary>
    public Sequence Insert(float at, Tween part)
    {
        part.IsPartOfSequence = true;
        parts.Add((at, part));
        Length = Math.Max(Length, at + part.FullLength);
        return this;
    }

    public Sequence Append(Tween part) => Insert(Length, part);

    /// <summary>Adds a tween that starts together with the previous one.</summary>
    public Sequence Join(Tween part) => Insert(parts.Count == 0 ? 0 : parts[^1].StartTime, part);

    public Sequence AppendPause(float seconds)
    {
        Length += seconds;
        return this;
    }

    public Sequence AppendCall(Action action) => InsertCall(Length, action);

    public Sequence InsertCall(float at, Action action) => Insert(at, new Moment().OnStart(action));

    private protected override void Begin() { }

    internal override void Rewind()
    {
        RewindParts();
        run = 0;
        base.Rewind();
    }

    private protected override void EnterRun(int number)
    {
        if (number == run)
            return;
        // finish the previous loop before the next one starts
        Show(IsThereAndBack && run % 2 == 1 ? 0 : 1);
        if (!IsThereAndBack)
            RewindParts();
        run = number;
    }

    private protected override void Show(float share)
    {
        float time = share * Length;
        if (time >= shown)
        {
            foreach (var (at, part) in parts)
                if (time >= at)
                    part.Seek(time - at);
        }
        else
            ShowEarlier(time);
        shown = time;
    }

    /// <summary>Seeks backwards, undoing the last child first.</summary>
    private void ShowEarlier(float time)
    {
        for (int i = parts.Count - 1; i >= 0; i--)
        {
            var (at, part) = parts[i];
            if (time >= at)
                part.Seek(time - at);
            else if (shown >= at)
                part.Rewind();
        }
    }

    private void RewindParts()
    {
        ShowEarlier(-1);
        shown = 0;
    }

    /// <summary>A zero-length tween that carries a callback.</summary>
    private sealed class Moment() : Tween(null, 0)
    {
        private protected override void Begin() { }

        private protected override void Show(float share) { }
    }
}
