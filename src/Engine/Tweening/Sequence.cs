namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>Tweens, pauses and calls on one time line. It can loop, also there and back.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float At, Tween Part)> parts = [];
    private float shown;
    private int run;

    internal Sequence(Thing? target)
        : base(target, 0) => base.Ease(Tweening.Ease.Linear);

    /// <summary>Puts a tween at a time of the line, whatever else runs then.</summary>
    public Sequence Insert(float at, Tween part)
    {
        part.IsPartOfSequence = true;
        parts.Add((at, part));
        Length = Math.Max(Length, at + part.FullLength);
        return this;
    }

    public Sequence Append(Tween part) => Insert(Length, part);

    /// <summary>Puts a tween beside the one before it.</summary>
    public Sequence Join(Tween part) => Insert(parts.Count == 0 ? 0 : parts[^1].At, part);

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
        // what remained of the last run is shown before the next one begins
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

    /// <summary>Backwards the last change is taken back first.</summary>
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

    /// <summary>A point of the line at which something is called.</summary>
    private sealed class Moment() : Tween(null, 0)
    {
        private protected override void Begin() { }

        private protected override void Show(float share) { }
    }
}
