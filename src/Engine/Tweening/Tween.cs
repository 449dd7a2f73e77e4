namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Animates a value over time. It starts automatically, keeps running while its target is inactive, and ends without
/// callbacks when the target is destroyed. Stopping leaves the value as it is.
/// </summary>
public abstract partial class Tween : IWaitable
{
    private Action? started;
    private Action? stepped;
    private Action? ended;
    private Ease ease = Tweening.Ease.OutQuad;
    private float delay;
    private int loops = 1;

    private protected Tween(Destroyable? target, float seconds)
    {
        Target = target;
        Duration = Math.Max(0, seconds);
    }

    /// <summary>Finished or stopped.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The tween's own time scale; may change while it runs.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>An id by which it can be stopped.</summary>
    public string? Id { get; private set; }

    internal Destroyable? Target { get; }

    private object Owner => (object?)Target ?? Id ?? "tween";

    /// <summary>The seconds of one loop, without the delay.</summary>
    private protected float Duration { get; set; }

    /// <summary>The delay plus all loops; an endless tween counts one loop.</summary>
    internal float TotalDuration => delay + Duration * Math.Max(1, loops);

    internal bool IsPartOfSequence { get; set; }

    /// <summary>When it starts in its sequence.</summary>
    internal float StartTime { get; set; }

    internal bool IsRegistered { get; set; }
    private protected bool IsPingPong { get; private set; }

    public Tween Delay(float seconds)
    {
        delay = Math.Max(0, seconds);
        return this;
    }

    public Tween Ease(Ease kind)
    {
        ease = kind;
        return this;
    }

    public Tween WithId(string id)
    {
        Id = id;
        return this;
    }

    public Tween WithSpeed(float speed)
    {
        Speed = speed;
        return this;
    }

    /// <summary>Sets the loop count (−1 = forever); loops restart, or alternate direction.</summary>
    public Tween Loop(int times = -1, bool pingPong = false)
    {
        (loops, IsPingPong) = (times, pingPong);
        return this;
    }

    /// <summary>Called once, when the delay is over.</summary>
    public Tween OnStart(Action action)
    {
        started += action;
        return this;
    }

    [PublicAPI]
    public Tween OnStep(Action action)
    {
        stepped += action;
        return this;
    }

    /// <summary>Called when it has run to its end, not when it is stopped.</summary>
    public Tween OnEnd(Action action)
    {
        ended += action;
        return this;
    }

    public void Stop() => IsDone = true;

    /// <summary>Jumps to the end and runs the end callback; an endless tween just stops.</summary>
    public void Complete()
    {
        if (IsDone)
            return;
        // don't set IsDone after seeking: the end callback may restart the tween
        if (loops >= 0 && !IsPartOfSequence && Target is not { IsDestroyed: true })
            Seek(TotalDuration);
        else
            IsDone = true;
    }

    /// <summary>Rewinds and plays again, even after it has finished.</summary>
    public void Restart()
    {
        Rewind();
        if (IsDone && !IsPartOfSequence)
        {
            IsDone = false;
            World.Current.Tweens.Add(this);
        }
    }

    /// <summary>Reads the start value.</summary>
    private protected abstract void CaptureStart();

    /// <summary>Applies the eased progress: 0 is the start and 1 the end; some eases overshoot.</summary>
    private protected abstract void Apply(float fraction);
}
