namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Tweening;

/// <summary>Interpolates a value between keyframes; types without interpolation step from key to key.</summary>
internal sealed class ClipCurve<T>(ClipTrack track, Action<T> write, Func<T, T, float, T>? between) : ClipValue
{
    private readonly T[] values = [.. track.Keys.Select(static key => Read(key.Value))];
    private int lastJump = -1;

    public override void Show(float time)
    {
        int next = 0;
        while (next < values.Length && track.Keys[next].At <= time)
            next++;
        if (values.Length == 0)
            return;
        if (between is null)
            Jump(Math.Max(0, next - 1), time);
        else if (next == 0 || next == values.Length)
            write(values[Math.Max(0, next - 1)]);
        else
        {
            ClipKey from = track.Keys[next - 1],
                to = track.Keys[next];
            write(between(values[next - 1], values[next], to.Ease.At((time - from.At) / (to.At - from.At))));
        }
    }

    /// <summary>Writes the value only when the key changes, so that code can override it in between.</summary>
    private void Jump(int key, float time)
    {
        if (key == lastJump && time > 0)
            return;
        lastJump = key;
        write(values[key]);
    }

    private static T Read(string text) =>
        TryRead(typeof(T), text, out object? value, out string expected)
            ? (T)value! // not null after a successful parse
            : throw new ContentException($"a key's value is \"{text}\", expected {expected}");
}
