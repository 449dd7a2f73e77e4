namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>Interpolates from the start value to an end value.</summary>
internal sealed class ValueTween<T>(
    Destroyable? target,
    Func<T> getter,
    Action<T> setter,
    T end,
    float seconds,
    Func<T, T, float, T> interpolate
) : Tween(target, seconds)
{
    private T start = default!; // read before it is first used

    private protected override void CaptureStart() => start = getter();

    private protected override void Apply(float fraction) => setter(interpolate(start, end, fraction));
}
