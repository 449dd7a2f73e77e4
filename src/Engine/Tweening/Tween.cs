namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;

/// <summary>
/// A change over time. It begins by itself, runs while its target's object is inactive and ends in silence when the
/// target is destroyed. Stopping leaves the value as it stands.
/// </summary>
public abstract partial class Tween : IFinishes
{
    private Action? started;
    private Action? stepped;
    private Action? ended;
    private Ease ease = Tweening.Ease.OutQuad;
    private float delay;
    private int loops = 1;

    private protected Tween(Thing? target, float seconds)
    {
        Target = target;
        Length = Math.Max(0, seconds);
    }

    /// <summary>Over or stopped.</summary>
    public bool IsDone { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>How fast it runs; may change on the way.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The text by which it can be stopped.</summary>
    public string? Id { get; private set; }

    internal Thing? Target { get; }

    private object Owner => (object?)Target ?? Id ?? "tween";

    /// <summary>The seconds of one run, without delay.</summary>
    private protected float Length { get; set; }

    /// <summary>Delay and all runs; an endless one counts once.</summary>
    internal float FullLength => delay + Length * Math.Max(1, loops);

    internal bool IsPartOfSequence { get; set; }
    internal bool IsListed { get; set; }
    private protected bool IsThereAndBack { get; private set; }

    public Tween Delay(float seconds) => With(() => delay = Math.Max(0, seconds));

    public Tween Ease(Ease kind) => With(() => ease = kind);

    public Tween Named(string id) => With(() => Id = id);

    public Tween AtSpeed(float speed) => With(() => Speed = speed);

    /// <summary>Runs so many times, −1 = for ever, each from the start or there and back.</summary>
    public Tween Loop(int times = -1, bool thereAndBack = false) =>
        With(() => (loops, IsThereAndBack) = (times, thereAndBack));

    /// <summary>Called once, when the delay is over.</summary>
    public Tween OnStart(Action action) => With(() => started += action);

    public Tween OnStep(Action action) => With(() => stepped += action);

    /// <summary>Called when it has run to its end, not when it is stopped.</summary>
    public Tween OnEnd(Action action) => With(() => ended += action);

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    public void Stop() => IsDone = true;

    /// <summary>Jumps to the end at once and tells of it; an endless one just stops.</summary>
    public void Complete()
    {
        if (IsDone)
            return;
        // its end may start it anew
        if (loops >= 0 && !IsPartOfSequence && Target is not { IsGone: true })
            Seek(FullLength);
        else
            IsDone = true;
    }

    /// <summary>Shows the first moment again and runs anew, also after its end.</summary>
    public void Restart()
    {
        Rewind();
        if (IsDone && !IsPartOfSequence)
        {
            IsDone = false;
            World.Current.Tweens.Add(this);
        }
    }

    /// <summary>Reads the values from which the change starts.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the change; 0 is its start, 1 its end, and some eases go beyond.</summary>
    private protected abstract void Show(float share);

    private Tween With(Action set)
    {
        set();
        return this;
    }
}
