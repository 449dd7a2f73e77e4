namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>Interpolates from the start value to an end value.</summary>
internal sealed class ValueTween<T>(
    Thing? target,
    Func<T> read,
    Action<T> write,
    T end,
    float seconds,
    Func<T, T, float, T> between
) : Tween(target, seconds)
{
    private T start = default!; // read before it is first used

    private protected override void Begin() => start = read();

    private protected override void Show(float share) => write(between(start, end, share));
}
