namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Layout;

public sealed partial class ScrollView
{
    /// <summary>In reference pixels per second.</summary>
    private const float Fastest = 6000;

    /// <summary>Uses real time, so that lists scroll while the game is frozen.</summary>
    protected internal override void Frame()
    {
        float seconds = Time.RealDelta;
        if (IsDragging)
        {
            Measure(seconds);
            return;
        }
        var before = Content.At;
        if (target is { } end)
        {
            Content.At = Vector2.Lerp(end, before, MathF.Pow(Return, seconds));
            if (Vector2.Distance(Content.At, end) < 0.5f)
            {
                Content.At = end;
                target = null;
            }
        }
        else
            Coast(seconds);
        if (Content.At != before)
            Guard.Raise(this, Scrolled);
    }

    /// <summary>
    /// Smooths the velocity over about 0.1 s, so that pausing before the release doesn't fling the content.
    /// </summary>
    private void Measure(float seconds)
    {
        if (seconds <= 0)
            return;
        var speed = Vector2.Clamp((Content.At - measured) / seconds, new Vector2(-Fastest), new Vector2(Fastest));
        Velocity = Vector2.Lerp(speed, Velocity, MathF.Exp(-20 * seconds));
        measured = Content.At;
    }

    private void Coast(float seconds)
    {
        var back = FindWayBack(Vector2.Zero);
        if (back == Vector2.Zero && Velocity == Vector2.Zero)
            return;
        Velocity = Velocity.LengthSquared() < 25 ? Vector2.Zero : Velocity * MathF.Pow(Glide, seconds);
        // an overscrolled axis loses its velocity and springs back
        var speed = new Vector2(back.X == 0 ? Velocity.X : 0, back.Y == 0 ? Velocity.Y : 0);
        Velocity = speed;
        if (back.LengthSquared() > 0.25f)
            back *= 1 - MathF.Pow(Return, seconds);
        Content.At += speed * seconds + back;
    }

    /// <summary>The content's bounds in the view's local space.</summary>
    private (Vector2 Min, Vector2 Max) FindContent() => (ToView(Content, Content.Min), ToView(Content, Content.Max));

    private Vector2 ToView(Rect rect, Vector2 place)
    {
        var local = Object.ToLocal(rect.Object.ToWorld(new Vector3(place, 0)));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>The offset that would bring the content back within its limits after a move.</summary>
    private Vector2 FindWayBack(Vector2 move)
    {
        var (min, max) = FindContent();
        min += move;
        max += move;
        var back = new Vector2(
            max.X - min.X <= Rect.Width || min.X > Rect.Min.X ? Rect.Min.X - min.X : Math.Max(0, Rect.Max.X - max.X),
            max.Y - min.Y <= Rect.Height || max.Y < Rect.Max.Y ? Rect.Max.Y - max.Y : Math.Min(0, Rect.Min.Y - min.Y)
        );
        return Allowed(new Vector2(Math.Abs(back.X) < 0.01f ? 0 : back.X, Math.Abs(back.Y) < 0.01f ? 0 : back.Y));
    }

    private Vector2 Allowed(Vector2 move) => new(IsHorizontal ? move.X : 0, IsVertical ? move.Y : 0);

    private Vector2 Resist(Vector2 back) => new(Resist(back.X, Rect.Width), Resist(back.Y, Rect.Height));

    private static float Resist(float back, float length)
    {
        float over = Math.Abs(back);
        return Math.Sign(back) * (over - (1 - 1 / (over * 0.55f / Math.Max(length, 1) + 1)) * length);
    }

    private Vector2 WayToMiddle(Rect child) =>
        Allowed((Rect.Min + Rect.Max) / 2 - (ToView(child, child.Min) + ToView(child, child.Max)) / 2);

    /// <summary>The child nearest to the centre after a move.</summary>
    private Rect? FindNearest(Vector2 move)
    {
        Rect? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < Content.Object.ChildCount; i++)
            if (
                Content.Object.Child(i) is { IsActive: true, OwnRect: { } child }
                && (WayToMiddle(child) - Allowed(move)).LengthSquared() is var far
                && far < least
            )
                (nearest, least) = (child, far);
        return nearest;
    }
}
