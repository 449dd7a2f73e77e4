namespace Marchwyn.Engine.Tweening;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Starts and stops tweens of any value with a getter and a setter.</summary>
public static class Tweens
{
    private static TweenRunner Runner => World.Current.Tweens;

    /// <summary>Tweens a number and passes each value to a callback.</summary>
    public static Tween Number(float from, float to, float seconds, Action<float> write, Thing? target = null) =>
        Start(new ValueTween<float>(target, () => from, write, to, seconds, float.Lerp));

    public static Tween Value(Thing? target, Func<float> read, Action<float> write, float end, float seconds) =>
        Start(new ValueTween<float>(target, read, write, end, seconds, float.Lerp));

    public static Tween Value(Thing? target, Func<Vector2> read, Action<Vector2> write, Vector2 end, float seconds) =>
        Start(new ValueTween<Vector2>(target, read, write, end, seconds, Vector2.Lerp));

    public static Tween Value(Thing? target, Func<Vector3> read, Action<Vector3> write, Vector3 end, float seconds) =>
        Start(new ValueTween<Vector3>(target, read, write, end, seconds, Vector3.Lerp));

    public static Tween Value(Thing? target, Func<Color> read, Action<Color> write, Color end, float seconds) =>
        Start(new ValueTween<Color>(target, read, write, end, seconds, Color.Lerp));

    /// <summary>Rotates along the shortest arc.</summary>
    public static Tween Value(
        Thing? target,
        Func<Quaternion> read,
        Action<Quaternion> write,
        Quaternion end,
        float seconds
    ) => Start(new ValueTween<Quaternion>(target, read, write, end, seconds, Quaternion.Slerp));

    /// <summary>Reveals a text character by character, without splitting tags.</summary>
    public static Tween Typing(Thing? target, Action<string> write, string text, float seconds) =>
        Number(0, TagText.CountLetters(text), seconds, letters => write(TagText.First(text, (int)letters)), target)
            .Ease(Ease.Linear);

    /// <summary>Pushes a value by an offset and lets it oscillate back.</summary>
    public static Tween Punch(
        Thing? target,
        Func<Vector3> read,
        Action<Vector3> write,
        Vector3 by,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    )
    {
        var swing = Swing.Punch(by, seconds, vibrato, elasticity);
        return Start(
            new OffsetTween<Vector3>(target, read, (start, share) => write(start + swing.At(share)), seconds).Ease(
                Ease.Linear
            )
        );
    }

    /// <summary>Shakes a value around its start value, where it also ends.</summary>
    public static Tween Shake(
        Thing? target,
        Func<Vector3> read,
        Action<Vector3> write,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90
    )
    {
        var swing = Swing.Shake(strength, seconds, vibrato, randomness);
        return Start(
            new OffsetTween<Vector3>(target, read, (start, share) => write(start + swing.At(share)), seconds).Ease(
                Ease.Linear
            )
        );
    }

    /// <summary>Moves a position from its current value along a smooth curve through the points.</summary>
    public static Tween Path(
        Thing? target,
        Func<Vector3> read,
        Action<Vector3> write,
        IReadOnlyList<Vector3> points,
        float seconds
    )
    {
        SmoothPath? path = null;
        return Start(
            new OffsetTween<Vector3>(
                target,
                read,
                (start, share) => write((path ??= new SmoothPath(start, points)).At(share)),
                seconds
            )
        );
    }

    public static Sequence Sequence(Thing? target = null) => Start(new Sequence(target));

    /// <summary>Stops or completes all tweens of a target.</summary>
    public static void Stop(Thing target, bool complete = false) =>
        Runner.End(tween => tween.Target == target, complete);

    /// <summary>Stops or completes all tweens with this id.</summary>
    public static void Stop(string id, bool complete = false) => Runner.End(tween => tween.Id == id, complete);

    public static bool AreRunning(Thing target) => Runner.Any(tween => tween.Target == target);

    private static T Start<T>(T tween)
        where T : Tween
    {
        Runner.Add(tween);
        return tween;
    }
}
