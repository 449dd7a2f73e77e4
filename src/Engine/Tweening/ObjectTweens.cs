namespace Marchwyn.Engine.Tweening;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;

/// <summary>Common tweens for scene objects, sprites and texts.</summary>
public static class ObjectTweens
{
    public static Tween MoveTo(this SceneObject thing, Vector3 place, float seconds, bool snapping = false) =>
        Tweens.Value(thing, () => thing.Position, value => thing.Position = Snap(value, snapping), place, seconds);

    public static Tween MoveLocallyTo(this SceneObject thing, Vector3 place, float seconds, bool snapping = false) =>
        Tweens.Value(
            thing,
            () => thing.LocalPosition,
            value => thing.LocalPosition = Snap(value, snapping),
            place,
            seconds
        );

    /// <summary>Tweens one axis: 0 = x, 1 = y, 2 = z. The others can be changed independently.</summary>
    public static Tween MoveAxisTo(this SceneObject thing, int axis, float place, float seconds, bool locally = true) =>
        Tweens.Value(
            thing,
            () => (locally ? thing.LocalPosition : thing.Position)[axis],
            value =>
            {
                var now = locally ? thing.LocalPosition : thing.Position;
                now[axis] = value;
                if (locally)
                    thing.LocalPosition = now;
                else
                    thing.Position = now;
            },
            place,
            seconds
        );

    public static Tween ScaleTo(this SceneObject thing, float scale, float seconds) =>
        thing.ScaleTo(new Vector3(scale), seconds);

    public static Tween ScaleTo(this SceneObject thing, Vector3 scale, float seconds) =>
        Tweens.Value(thing, () => thing.LocalScale, value => thing.LocalScale = value, scale, seconds);

    /// <summary>
    /// Rotates to angles in degrees along the shortest arc, or by interpolating the angles for a full rotation.
    /// </summary>
    public static Tween TurnTo(this SceneObject thing, Vector3 degrees, float seconds, bool fully = false) =>
        fully
            ? Tweens.Value(thing, () => thing.LocalAngles, value => thing.LocalAngles = value, degrees, seconds)
            : Tweens.Value(
                thing,
                () => thing.LocalRotation,
                value => thing.LocalRotation = value,
                Angles.ToRotation(degrees),
                seconds
            );

    public static Tween PunchScale(
        this SceneObject thing,
        Vector3 by,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        Tweens.Punch(
            thing,
            () => thing.LocalScale,
            value => thing.LocalScale = value,
            by,
            seconds,
            vibrato,
            elasticity
        );

    public static Tween PunchPosition(
        this SceneObject thing,
        Vector3 by,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        Tweens.Punch(
            thing,
            () => thing.LocalPosition,
            value => thing.LocalPosition = value,
            by,
            seconds,
            vibrato,
            elasticity
        );

    public static Tween PunchRotation(
        this SceneObject thing,
        Vector3 by,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        Tweens.Punch(
            thing,
            () => thing.LocalAngles,
            value => thing.LocalAngles = value,
            by,
            seconds,
            vibrato,
            elasticity
        );

    public static Tween ShakePosition(
        this SceneObject thing,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90
    ) =>
        Tweens.Shake(
            thing,
            () => thing.LocalPosition,
            value => thing.LocalPosition = value,
            strength,
            seconds,
            vibrato,
            randomness
        );

    public static Tween ShakeRotation(
        this SceneObject thing,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90
    ) =>
        Tweens.Shake(
            thing,
            () => thing.LocalAngles,
            value => thing.LocalAngles = value,
            strength,
            seconds,
            vibrato,
            randomness
        );

    public static Tween FollowPath(this SceneObject thing, IReadOnlyList<Vector3> points, float seconds) =>
        Tweens.Path(thing, () => thing.Position, value => thing.Position = value, points, seconds);

    public static Tween ColorTo<T>(this T picture, Color color, float seconds)
        where T : Component, IColored =>
        Tweens.Value(picture, () => picture.Color, value => picture.Color = value, color, seconds);

    public static Tween FadeTo<T>(this T picture, float alpha, float seconds)
        where T : Component, IColored =>
        Tweens.Value(
            picture,
            () => picture.Color.A,
            value => picture.Color = picture.Color.WithAlpha(value),
            alpha,
            seconds
        );

    private static Vector3 Snap(Vector3 place, bool snapping) =>
        snapping ? new Vector3(MathF.Round(place.X), MathF.Round(place.Y), MathF.Round(place.Z)) : place;
}
