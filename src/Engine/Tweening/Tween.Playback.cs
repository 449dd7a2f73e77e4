namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

public abstract partial class Tween
{
    private bool hasBegun;
    private bool hasStarted;
    private bool hasEnded;
    private float elapsed;

    internal virtual void Rewind()
    {
        if (hasBegun)
            Show(0);
        elapsed = 0;
        hasStarted = false;
        hasEnded = false;
    }

    /// <summary>Advances by seconds of game time.</summary>
    internal void Advance(float seconds)
    {
        if (Target is { IsGone: true })
            IsDone = true;
        if (!IsDone && !IsPaused)
            Seek(elapsed + seconds * Speed);
    }

    /// <summary>Jumps to a time since the tween's start, including its delay.</summary>
    internal void Seek(float time)
    {
        elapsed = time;
        if (Target is { IsGone: true } || elapsed < delay - (float)Clock.Slack)
            return;
        bool isOver = loops >= 0 && elapsed >= FullLength - (float)Clock.Slack;
        if (isOver && hasEnded)
            return;
        try
        {
            Run(isOver);
        }
        catch (Exception fault)
        {
            Guard.Report(Owner, fault);
            IsDone = true;
        }
    }

    private void Run(bool isOver)
    {
        if (!hasBegun)
            Begin();
        hasBegun = true;
        if (!hasStarted)
        {
            hasStarted = true;
            Guard.Raise(Owner, started);
            if (IsDone)
                return;
        }
        ShowAt(isOver);
        Guard.Raise(Owner, stepped);
        hasEnded = isOver;
        if (!isOver || IsDone)
            return;
        // a sequence may replay its children
        IsDone = !IsPartOfSequence;
        Guard.Raise(Owner, ended);
    }

    private void ShowAt(bool isOver)
    {
        float runs = Length > 0 ? Math.Max(0, elapsed - delay) / Length : 1;
        int run = isOver ? Math.Max(0, loops - 1) : (int)runs;
        float share = isOver ? 1 : runs - run;
        EnterRun(run);
        Show(ease.At(IsThereAndBack && run % 2 == 1 ? 1 - share : share));
    }

    private protected virtual void EnterRun(int run) { }
}
