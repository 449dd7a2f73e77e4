/*
 * Turns elapsed time into eased progress and callbacks. The runner calls Advance, while sequences
 * and Complete call Seek directly; both lead through Run to ApplyCurrent, which calls the
 * subclass's Apply.
 */
namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

public abstract partial class Tween
{
    /// <summary>
    /// Survives a rewind, so a replay begins at the same value unless ForgetStart was called.
    /// </summary>
    private bool hasStartValue;
    private bool hasStarted;
    /// <summary>
    /// Keeps a finished child from applying its end and raising its callback again at each later
    /// seek of its sequence.
    /// </summary>
    private bool hasEnded;

    // a float would stop counting frames after six days, and endless tweens with it
    private double elapsed;

    internal virtual void Rewind()
    {
        // Without a captured start, this would write a default value.
        if (hasStartValue)
            Apply(0);
        elapsed = 0;
        hasStarted = false;
        hasEnded = false;
    }

    /// <summary>The next rewind leaves the value as it is.</summary>
    private protected void ForgetStart() => hasStartValue = false;

    /// <summary>Advances by seconds of game time.</summary>
    internal void Advance(float seconds)
    {
        if (Target is { IsDestroyed: true })
            IsDone = true;
        if (!IsDone)
            Seek(elapsed + seconds * Speed);
    }

    /// <summary>Jumps to a time since the tween's start, including its delay.</summary>
    internal void Seek(double time)
    {
        elapsed = time;
        // Checked here too, as a sequence seeks its children without Advance.
        if (Target is { IsDestroyed: true } || elapsed < delay - Clock.Tolerance)
            return;
        bool isFinished = loops >= 0 && elapsed >= TotalDuration - Clock.Tolerance;
        if (isFinished && hasEnded)
            return;
        try
        {
            Run(isFinished);
        }
        catch (Exception exception)
        {
            SafeCall.LogException(Owner, exception);
            IsDone = true;
        }
    }

    private void Run(bool isFinished)
    {
        if (!hasStartValue)
            CaptureStart();
        hasStartValue = true;
        if (!hasStarted)
        {
            hasStarted = true;
            SafeCall.Raise(Owner, started);
            // The start callback may have stopped the tween.
            if (IsDone)
                return;
        }
        ApplyCurrent(isFinished);
        SafeCall.Raise(Owner, stepped);
        hasEnded = isFinished;
        if (!isFinished || IsDone)
            return;
        // a sequence may replay its children
        IsDone = !IsPartOfSequence;
        // Raised last, because the callback may restart the tween, and setting IsDone afterwards
        // would end it again.
        SafeCall.Raise(Owner, ended);
    }

    private void ApplyCurrent(bool isFinished)
    {
        // A duration of 0 counts as one full loop, avoiding a division by zero.
        double elapsedLoops = Duration > 0 ? Math.Max(0, elapsed - delay) / Duration : 1;
        // With a delay of 1 and a duration of 2, 4.5 seconds are 1.75 loops: loop 1, fraction
        // 0.75, or 0.25 when ping-ponging.
        int loop = isFinished ? Math.Max(0, loops - 1) : (int)elapsedLoops;
        float fraction = isFinished ? 1 : (float)(elapsedLoops - loop);
        EnterLoop(loop);
        Apply(ease.Evaluate(IsPingPong && loop % 2 == 1 ? 1 - fraction : fraction));
    }

    /// <summary>
    /// Called before each Apply; Sequence overrides it to finish the previous loop's children.
    /// </summary>
    private protected virtual void EnterLoop(int loop) { }
}
