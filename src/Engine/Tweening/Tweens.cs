namespace Marchwyn.Engine.Tweening;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;

/// <summary>Starts and stops tweens of any value with a getter and a setter.</summary>
public static class Tweens
{
    private static TweenRunner Runner => World.Current.Tweens;

    /// <summary>Tweens a number and passes each value to a callback.</summary>
    public static Tween Number(float from, float to, float seconds, Action<float> setter, Destroyable? target = null) =>
        new NumberTween(target, setter).Play(from, to, seconds);

    public static Tween Value(
        Destroyable? target,
        Func<float> getter,
        Action<float> setter,
        float end,
        float seconds
    ) => Start(new ValueTween<float>(target, getter, setter, end, seconds, float.Lerp));

    public static Tween Value(
        Destroyable? target,
        Func<Vector2> getter,
        Action<Vector2> setter,
        Vector2 end,
        float seconds
    ) => Start(new ValueTween<Vector2>(target, getter, setter, end, seconds, Vector2.Lerp));

    public static Tween Value(
        Destroyable? target,
        Func<Vector3> getter,
        Action<Vector3> setter,
        Vector3 end,
        float seconds
    ) => Start(new ValueTween<Vector3>(target, getter, setter, end, seconds, Vector3.Lerp));

    public static Tween Value(
        Destroyable? target,
        Func<Color> getter,
        Action<Color> setter,
        Color end,
        float seconds
    ) => Start(new ValueTween<Color>(target, getter, setter, end, seconds, Color.Lerp));

    /// <summary>Rotates along the shortest arc.</summary>
    public static Tween Value(
        Destroyable? target,
        Func<Quaternion> getter,
        Action<Quaternion> setter,
        Quaternion end,
        float seconds
    ) => Start(new ValueTween<Quaternion>(target, getter, setter, end, seconds, Quaternion.Slerp));

    /// <summary>Reveals a text character by character, without splitting tags.</summary>
    [PublicAPI]
    public static Tween Typing(Destroyable? target, Action<string> setter, string text, float seconds) =>
        Number(0, RichText.CountVisible(text), seconds, count => setter(RichText.Truncate(text, (int)count)), target)
            .Ease(Ease.Linear);

    /// <summary>Pushes a value by an offset and lets it oscillate back.</summary>
    public static Tween Punch(
        Destroyable? target,
        Func<Vector3> getter,
        Action<Vector3> setter,
        Vector3 offset,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) => Oscillate(target, getter, setter, seconds, Oscillation.Punch(offset, seconds, vibrato, elasticity));

    /// <summary>Shakes a value around its start value, where it also ends.</summary>
    public static Tween Shake(
        Destroyable? target,
        Func<Vector3> getter,
        Action<Vector3> setter,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90
    ) => Oscillate(target, getter, setter, seconds, Oscillation.Shake(strength, seconds, vibrato, randomness));

    /// <summary>Moves a position from its current value along a smooth curve through the points.</summary>
    public static Tween Path(
        Destroyable? target,
        Func<Vector3> getter,
        Action<Vector3> setter,
        IReadOnlyList<Vector3> points,
        float seconds
    )
    {
        CatmullRomPath? path = null;
        return Start(
            new OffsetTween<Vector3>(
                target,
                getter,
                (start, fraction) => setter((path ??= new CatmullRomPath(start, points)).Evaluate(fraction)),
                seconds
            )
        );
    }

    public static Sequence Sequence(Destroyable? target = null) => Start(new Sequence(target));

    /// <summary>Stops or completes all tweens of a target.</summary>
    public static void Stop(Destroyable target, bool complete = false) =>
        Runner.StopWhere(tween => tween.Target == target, complete);

    /// <summary>Stops or completes all tweens with this id.</summary>
    public static void Stop(string id, bool complete = false) => Runner.StopWhere(tween => tween.Id == id, complete);

    private static Tween Oscillate(
        Destroyable? target,
        Func<Vector3> getter,
        Action<Vector3> setter,
        float seconds,
        Oscillation oscillation
    ) =>
        Start(
            new OffsetTween<Vector3>(
                target,
                getter,
                (start, fraction) => setter(start + oscillation.Evaluate(fraction)),
                seconds
            ).Ease(Ease.Linear)
        );

    private static T Start<T>(T tween)
        where T : Tween
    {
        Runner.Add(tween);
        return tween;
    }
}
