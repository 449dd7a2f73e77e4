namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Tweening;
using Marchwyn.Engine.UI.Layout;

/// <summary>Common tweens for widgets.</summary>
public static class WidgetTweens
{
    public static Tween MoveTo(this Rect rect, Vector2 position, float seconds, bool snapping = false) =>
        Tweens.Value(rect, () => rect.At, value => rect.At = Snap(value, snapping), position, seconds);

    /// <summary>Tweens one axis: 0 = x, 1 = y. The other can be changed independently.</summary>
    public static Tween MoveAxisTo(this Rect rect, int axis, float position, float seconds, bool snapping = false) =>
        Tweens.Value(
            rect,
            () => rect.At[axis],
            value =>
            {
                var current = rect.At;
                current[axis] = snapping ? MathF.Round(value) : value;
                rect.At = current;
            },
            position,
            seconds
        );

    public static Tween SizeTo(this Rect rect, Vector2 size, float seconds) =>
        Tweens.Value(rect, () => rect.Size, value => rect.Size = value, size, seconds);

    public static Tween FillTo(this Image image, float fill, float seconds) =>
        Tweens.Value(image, () => image.Fill, value => image.Fill = value, fill, seconds);

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Tweens.Value(group, () => group.Alpha, value => group.Alpha = value, alpha, seconds);

    private static Vector2 Snap(Vector2 position, bool snapping) =>
        snapping ? new Vector2(MathF.Round(position.X), MathF.Round(position.Y)) : position;
}
