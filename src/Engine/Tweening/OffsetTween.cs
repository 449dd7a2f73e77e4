namespace Marchwyn.Engine.Tweening;

using Marchwyn.Engine.Objects;

/// <summary>A tween that computes each value from the start value and the progress.</summary>
internal sealed class OffsetTween<T>(Thing? target, Func<T> read, Action<T, float> write, float seconds)
    : Tween(target, seconds)
{
    private T start = default!; // read before it is first used

    private protected override void Begin() => start = read();

    private protected override void Show(float share) => write(start, share);
}
