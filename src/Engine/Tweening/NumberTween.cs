namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>
/// A tween of a number that can be played again with other values, without allocating. It keeps its ease, loops and
/// callbacks, and does nothing until it is played.
/// </summary>
public sealed class NumberTween : Tween
{
    private readonly Action<float> setter;
    private float start;
    private float end;

    public NumberTween(Destroyable? target, Action<float> setter)
        : base(target, 0)
    {
        this.setter = setter;
        Stop();
    }

    /// <summary>Starts anew, also while it is running.</summary>
    public NumberTween Play(float from, float to, float seconds)
    {
        (start, end, Duration) = (from, to, Math.Max(0, seconds));
        ForgetStart();
        Restart();
        return this;
    }

    private protected override void CaptureStart() { }

    private protected override void Apply(float fraction) => setter(float.Lerp(start, end, fraction));
}
