/*
 * Gives scene objects and coloured components one-call tweens by handing a getter, a setter and an
 * end value or pattern to Tweens, which starts the tween at once. The target is passed along too,
 * so the tween ends without callbacks when it is destroyed. The getter runs only when the tween
 * takes its first step after any delay, so a move begins wherever the object is by then. Each
 * later step writes a value computed from that captured start, overriding what other code wrote to
 * the same property in between.
 */
namespace Marchwyn.Engine.Tweening;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;

/// <summary>Common tweens for scene objects, sprites and texts.</summary>
public static class ObjectTweens
{
    /// <summary>
    /// Rounding touches only the written value. Each step interpolates from the captured start, so
    /// rounding errors don't add up and a slow snapped move doesn't get stuck.
    /// </summary>
    public static Tween MoveTo(this SceneObject obj, Vector3 target, float seconds, bool snapping = false) =>
        Tweens.Value(obj, () => obj.Position, value => obj.Position = Snap(value, snapping), target, seconds);

    /// <summary>
    /// Starts from and writes LocalPosition, so the target must be given in the same space.
    /// </summary>
    public static Tween MoveLocalTo(this SceneObject obj, Vector3 target, float seconds, bool snapping = false) =>
        Tweens.Value(obj, () => obj.LocalPosition, value => obj.LocalPosition = Snap(value, snapping), target, seconds);

    /// <summary>Tweens one axis: 0 = x, 1 = y, 2 = z. The others can be changed independently.</summary>
    public static Tween MoveAxisTo(this SceneObject obj, int axis, float target, float seconds, bool isLocal = true) =>
        Tweens.Value(
            obj,
            () => (isLocal ? obj.LocalPosition : obj.Position)[axis],
            value =>
            {
                // Read anew at each step, so that changes made meanwhile to the other two axes
                // survive the write.
                var current = isLocal ? obj.LocalPosition : obj.Position;
                // Changes only a copy, as Vector3 is a struct; hence the assignment back. An axis
                // outside 0 to 2 throws when the getter first runs, where Seek logs it and ends
                // the tween.
                current[axis] = value;
                if (isLocal)
                    obj.LocalPosition = current;
                else
                    obj.Position = current;
            },
            target,
            seconds
        );

    /// <summary>
    /// Uses the same end scale for all three axes.
    /// </summary>
    public static Tween ScaleTo(this SceneObject obj, float scale, float seconds) =>
        obj.ScaleTo(new Vector3(scale), seconds);

    /// <summary>
    /// The end scale is absolute, not a factor: from 2 to 3 ends at 3, not 6.
    /// </summary>
    public static Tween ScaleTo(this SceneObject obj, Vector3 scale, float seconds) =>
        Tweens.Value(obj, () => obj.LocalScale, value => obj.LocalScale = value, scale, seconds);

    /// <summary>
    /// Rotates to angles in degrees along the shortest arc, or by interpolating the angles for a full rotation.
    /// </summary>
    public static Tween RotateTo(this SceneObject obj, Vector3 degrees, float seconds, bool isFullRotation = false) =>
        isFullRotation
            ? Tweens.Value(obj, () => obj.LocalAngles, value => obj.LocalAngles = value, degrees, seconds)
            : Tweens.Value(
                obj,
                () => obj.LocalRotation,
                value => obj.LocalRotation = value,
                Angles.ToRotation(degrees),
                seconds
            );

    /// <summary>
    /// The offset is added to the scale: a scale of 1 with an offset of 0.2 first peaks at 1.2 and
    /// ends at 1 again. Vibrato counts swings per second, and elasticity is the share of the offset
    /// used for swings to the opposite side; 0 keeps them on one side.
    /// </summary>
    public static Tween PunchScale(
        this SceneObject obj,
        Vector3 offset,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) => Tweens.Punch(obj, () => obj.LocalScale, value => obj.LocalScale = value, offset, seconds, vibrato, elasticity);

    /// <summary>
    /// The swings are laid out at the call from these seconds, while the position they are added to
    /// is read when the tween starts.
    /// </summary>
    public static Tween PunchPosition(
        this SceneObject obj,
        Vector3 offset,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        Tweens.Punch(
            obj,
            () => obj.LocalPosition,
            value => obj.LocalPosition = value,
            offset,
            seconds,
            vibrato,
            elasticity
        );

    /// <summary>
    /// The offset is in degrees and is added to each of LocalAngles separately, so it isn't a
    /// shortest-arc rotation.
    /// </summary>
    public static Tween PunchRotation(
        this SceneObject obj,
        Vector3 offset,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        Tweens.Punch(
            obj,
            () => obj.LocalAngles,
            value => obj.LocalAngles = value,
            offset,
            seconds,
            vibrato,
            elasticity
        );

    /// <summary>
    /// Strength limits the movement of each axis, and 0 keeps an axis still. Randomness is how many
    /// degrees each swing may deviate from the exact opposite of the one before.
    /// </summary>
    public static Tween ShakePosition(
        this SceneObject obj,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90
    ) =>
        Tweens.Shake(
            obj,
            () => obj.LocalPosition,
            value => obj.LocalPosition = value,
            strength,
            seconds,
            vibrato,
            randomness
        );

    /// <summary>
    /// Strength is in degrees for each axis; (0, 0, 10) shakes only z, by at most 10 degrees.
    /// </summary>
    public static Tween ShakeRotation(
        this SceneObject obj,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90
    ) =>
        Tweens.Shake(
            obj,
            () => obj.LocalAngles,
            value => obj.LocalAngles = value,
            strength,
            seconds,
            vibrato,
            randomness
        );

    /// <summary>
    /// The curve is built from the points when the first value is applied, so the list must stay
    /// unchanged until then.
    /// </summary>
    public static Tween FollowPath(this SceneObject obj, IReadOnlyList<Vector3> points, float seconds) =>
        Tweens.Path(obj, () => obj.Position, value => obj.Position = value, points, seconds);

    /// <summary>
    /// Writes the whole colour. Of this and a FadeTo on the same target, the later one decides the
    /// alpha in each frame.
    /// </summary>
    public static Tween ColorTo<T>(this T target, Color color, float seconds)
        where T : Component, IColored =>
        Tweens.Value(target, () => target.Color, value => target.Color = value, color, seconds);

    /// <summary>
    /// Takes the current colour at each step and replaces only its alpha, so a ColorTo that was
    /// started earlier can run alongside.
    /// </summary>
    public static Tween FadeTo<T>(this T target, float alpha, float seconds)
        where T : Component, IColored =>
        Tweens.Value(
            target,
            () => target.Color.A,
            value => target.Color = target.Color.WithAlpha(value),
            alpha,
            seconds
        );

    /// <summary>
    /// MathF.Round takes halves to the even number, and the end value is rounded as well: a target
    /// of 2.5 ends at 2, one of 3.5 at 4.
    /// </summary>
    private static Vector3 Snap(Vector3 position, bool snapping) =>
        snapping ? new Vector3(MathF.Round(position.X), MathF.Round(position.Y), MathF.Round(position.Z)) : position;
}
