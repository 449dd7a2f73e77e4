namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Tweening;

/// <summary>Interpolates a value between keyframes; types without interpolation step from key to key.</summary>
internal sealed class ClipCurve<T>(ClipTrack track, Action<T> setter, Func<T, T, float, T>? interpolate) : TrackBinding
{
    private readonly T[] values = [.. track.Keys.Select(static key => Parse(key.Value))];
    private int lastStepKey = -1;

    public override void Apply(float time)
    {
        int next = 0;
        while (next < values.Length && track.Keys[next].At <= time)
            next++;
        if (values.Length == 0)
            return;
        if (interpolate is null)
            ApplyStep(Math.Max(0, next - 1), time);
        else if (next == 0 || next == values.Length)
            setter(values[Math.Max(0, next - 1)]);
        else
        {
            ClipKey from = track.Keys[next - 1],
                to = track.Keys[next];
            setter(interpolate(values[next - 1], values[next], to.Ease.Evaluate((time - from.At) / (to.At - from.At))));
        }
    }

    /// <summary>Writes the value only when the key changes, so that code can override it in between.</summary>
    private void ApplyStep(int key, float time)
    {
        if (key == lastStepKey && time > 0)
            return;
        lastStepKey = key;
        setter(values[key]);
    }

    private static T Parse(string text) =>
        TryRead(typeof(T), text, out object? value, out string expected)
            ? (T)value! // not null after a successful parse
            : throw new ContentException($"a key's value is \"{text}\", expected {expected}");
}
