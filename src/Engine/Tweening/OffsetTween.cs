namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>A tween that computes each value from the start value and the progress.</summary>
internal sealed class OffsetTween<T>(Destroyable? target, Func<T> getter, Action<T, float> setter, float seconds)
    : Tween(target, seconds)
{
    private T start = default!; // read before it is first used

    private protected override void CaptureStart() => start = getter();

    private protected override void Apply(float fraction) => setter(start, fraction);
}
