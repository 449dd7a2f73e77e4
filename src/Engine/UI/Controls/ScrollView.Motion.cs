/*
 * Moves the content between and after drags and computes the offsets that keep it within its
 * limits. Frame measures the velocity while Dragged moves the content, otherwise eases towards a
 * target if there is one, or else applies inertia and springs back. When a drag ends, the measured
 * velocity feeds the inertia or chooses the child to snap to. The geometry helpers return offsets
 * to add to Content.At.
 */
namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Layout;

public sealed partial class ScrollView
{
    /// <summary>In reference pixels per second.</summary>
    private const float MaxSpeed = 6000;

    /// <summary>Uses real time, so that lists scroll while the game is frozen.</summary>
    protected internal override void Frame()
    {
        float seconds = Time.RealDelta;
        if (IsDragging)
        {
            TrackVelocity(seconds);
            return;
        }
        var before = Content.At;
        if (target is { } end)
        {
            // Raising the decay to the elapsed time makes the motion independent of the frame
            // rate: after 0.1 s about 32% of the distance remains.
            Content.At = Vector2.Lerp(end, before, MathF.Pow(SettleDecay, seconds));
            // The easing only approaches its end, so the last half pixel is skipped to finish it.
            if (Vector2.Distance(Content.At, end) < 0.5f)
            {
                Content.At = end;
                target = null;
            }
        }
        else
            ApplyInertia(seconds);
    }

    /// <summary>
    /// Smooths the velocity over about 0.1 s, so that pausing before the release doesn't fling the content.
    /// </summary>
    private void TrackVelocity(float seconds)
    {
        // Without elapsed time there is no speed to compute. The tracked position stays, so the
        // movement counts in the next sample.
        if (seconds <= 0)
            return;
        var speed = Vector2.Clamp(
            (Content.At - lastTrackedPosition) / seconds,
            new Vector2(-MaxSpeed),
            new Vector2(MaxSpeed)
        );
        Velocity = Vector2.Lerp(speed, Velocity, MathF.Exp(-20 * seconds));
        lastTrackedPosition = Content.At;
    }

    private void ApplyInertia(float seconds)
    {
        var correction = GetOverscrollCorrection(Vector2.Zero);
        if (correction == Vector2.Zero && Velocity == Vector2.Zero)
            return;
        // Decay alone would not reach zero, so speeds below 5 pixels per second stop here and the
        // early return above can apply.
        Velocity = Velocity.LengthSquared() < 25 ? Vector2.Zero : Velocity * MathF.Pow(InertiaDecay, seconds);
        // an overscrolled axis loses its velocity and springs back
        var speed = new Vector2(correction.X == 0 ? Velocity.X : 0, correction.Y == 0 ? Velocity.Y : 0);
        Velocity = speed;
        // A correction of at most half a pixel is applied whole, which ends the spring.
        if (correction.LengthSquared() > 0.25f)
            correction *= 1 - MathF.Pow(SettleDecay, seconds);
        Content.At += speed * seconds + correction;
    }

    /// <summary>The content's bounds in the view's local space.</summary>
    private (Vector2 Min, Vector2 Max) GetContentBounds() =>
        (ToView(Content, Content.Min), ToView(Content, Content.Max));

    private Vector2 ToView(Rect rect, Vector2 position)
    {
        var local = Object.ToLocal(rect.Object.ToWorld(new Vector3(position, 0)));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>The offset that would bring the content back within its limits after a move.</summary>
    private Vector2 GetOverscrollCorrection(Vector2 move)
    {
        var (min, max) = GetContentBounds();
        min += move;
        max += move;
        // Content that fits, or leaves a gap at the left or top, is aligned there; otherwise a gap
        // at the right or bottom is closed. In a view from 0 to 100, content from -120 to 80 gives
        // 20, and content from 30 to 230 gives -30.
        var correction = new Vector2(
            max.X - min.X <= Rect.Width || min.X > Rect.Min.X ? Rect.Min.X - min.X : Math.Max(0, Rect.Max.X - max.X),
            max.Y - min.Y <= Rect.Height || max.Y < Rect.Max.Y ? Rect.Max.Y - max.Y : Math.Min(0, Rect.Min.Y - min.Y)
        );
        // Tiny rounding remainders count as zero, so that content at rest needs no further
        // correction.
        return ConstrainToAxes(
            new Vector2(
                Math.Abs(correction.X) < 0.01f ? 0 : correction.X,
                Math.Abs(correction.Y) < 0.01f ? 0 : correction.Y
            )
        );
    }

    private Vector2 ConstrainToAxes(Vector2 move) => new(IsHorizontal ? move.X : 0, IsVertical ? move.Y : 0);

    private Vector2 RubberBand(Vector2 correction) =>
        new(RubberBand(correction.X, Rect.Width), RubberBand(correction.Y, Rect.Height));

    /// <summary>
    /// Returns the part of the correction to apply during a drag. For an overscroll of 100 in a
    /// view 200 long it is about 57, so 43 stays visible; the visible part approaches the view's
    /// length.
    /// </summary>
    private static float RubberBand(float correction, float length)
    {
        float overscroll = Math.Abs(correction);
        return Math.Sign(correction) * (overscroll - (1 - 1 / (overscroll * 0.55f / Math.Max(length, 1) + 1)) * length);
    }

    private Vector2 OffsetToCenter(Rect child) =>
        ConstrainToAxes((Rect.Min + Rect.Max) / 2 - (ToView(child, child.Min) + ToView(child, child.Max)) / 2);

    /// <summary>The child nearest to the centre after a move.</summary>
    private Rect? FindNearest(Vector2 move)
    {
        // Compares the offset that centres each child with the planned move: for offsets -100 and
        // -200 and a move of -160, the second is nearer. Inactive children are skipped, and null
        // means there was no candidate.
        Rect? nearest = null;
        float minDistance = float.MaxValue;
        for (int i = 0; i < Content.Object.ChildCount; i++)
            if (
                Content.Object.Child(i) is { IsActive: true, RectOrNull: { } child }
                && (OffsetToCenter(child) - ConstrainToAxes(move)).LengthSquared() is var distance
                && distance < minDistance
            )
                (nearest, minDistance) = (child, distance);
        return nearest;
    }
}
