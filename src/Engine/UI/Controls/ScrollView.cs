namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;
using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// Shows a part of a larger content, which is pulled with the finger, glides on and comes to rest. Content that fits
/// lies at the upper left.
/// </summary>
public sealed partial class ScrollView : Widget
{
    /// <summary>What remains of the speed after a second of gliding.</summary>
    private const float Glide = 0.135f;

    /// <summary>How quickly content returns from beyond its end, or reaches where it was sent: the way left after a second.</summary>
    private const float Return = 1e-5f;

    /// <summary>Pixels as drawn for a step of the mouse wheel.</summary>
    private const float WheelStep = 120;

    private Vector2 pullStart;
    private Vector2 contentStart;
    private Vector2 measured;
    private Vector2? target;

    /// <summary>What is moved.</summary>
    public Rect Content { get; set; }

    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;

    /// <summary>Comes to rest with the nearest child of the content in the middle.</summary>
    public bool Snaps { get; set; }

    /// <summary>Of the content, in pixels as drawn a second. Zero stops it; setting it gives it a push.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragging { get; private set; }

    /// <summary>Raised whenever the content has moved by itself or was pulled.</summary>
    public event Action? Scrolled;

    /// <summary>How far it has been scrolled, from 0 at the upper left to 1 at the lower right.</summary>
    public Vector2 Share
    {
        get
        {
            var (min, max) = FindContent();
            var far = Vector2.Max(max - min - (Rect.Max - Rect.Min), new Vector2(0.001f));
            return Vector2.Clamp(new Vector2(Rect.Min.X - min.X, max.Y - Rect.Max.Y) / far, Vector2.Zero, Vector2.One);
        }
        set
        {
            var (min, max) = FindContent();
            var far = Vector2.Max(max - min - (Rect.Max - Rect.Min), Vector2.Zero);
            Stop();
            Content.At += Allowed(
                new Vector2(Rect.Min.X - far.X * value.X - min.X, Rect.Max.Y + far.Y * value.Y - max.Y)
            );
        }
    }

    /// <summary>Brings a child of the content into the middle, as far as the content reaches.</summary>
    public void Show(Rect child, bool isSmooth = true)
    {
        target = Content.At + WayToMiddle(child);
        target += FindWayBack(target.Value - Content.At);
        Velocity = Vector2.Zero;
        if (isSmooth)
            return;
        Content.At = target.Value;
        target = null;
    }

    public void Stop()
    {
        Velocity = Vector2.Zero;
        target = null;
    }

    /// <summary>The finger is on it: it stands still, unless it is on its way to where it may rest.</summary>
    internal void Hold()
    {
        if (!Snaps)
            Stop();
    }

    internal bool Follows(Vector2 way) => Math.Abs(way.X) > Math.Abs(way.Y) ? IsHorizontal : IsVertical;

    internal override void ShapeChildren(ref Inherited look)
    {
        var view = look.Walk.View;
        var (across, up) = Brush.AxesOf(Object, view);
        var place = view.ToPixels(Object.Position) + look.Shift;
        var a = place + across * Rect.Min.X + up * Rect.Min.Y;
        var b = place + across * Rect.Max.X + up * Rect.Max.Y;
        var (min, max) = (Vector2.Min(a, b), Vector2.Max(a, b));
        var box = new ClipBox((int)MathF.Round(min.X), (int)MathF.Round(min.Y), 0, 0);
        box = box with { Width = (int)MathF.Round(max.X) - box.X, Height = (int)MathF.Round(max.Y) - box.Y };
        look.Clip = look.Clip is { } outer ? box.Within(outer) : box;
    }

    protected internal override void DragBegan(Touch touch)
    {
        Stop();
        IsDragging = true;
        pullStart = Rect.ToLocal(touch.Start) ?? default;
        contentStart = measured = Content.At;
    }

    protected internal override void Dragged(Touch touch)
    {
        if (Rect.ToLocal(touch.Place) is not { } point)
            return;
        var before = Content.At;
        var wanted = Allowed(contentStart + point - pullStart - before);
        // beyond its end the content follows more and more slowly
        Content.At += wanted + Resist(FindWayBack(wanted));
        Guard.Raise(this, Scrolled);
    }

    protected internal override void DragEnded(Touch touch)
    {
        IsDragging = false;
        Measure(Time.RealDelta);
        if (Snaps && FindNearest(Velocity * 0.2f) is { } child)
            Show(child);
    }

    protected internal override void WheelTurned(float steps)
    {
        var by = IsVertical ? new Vector2(0, -steps * WheelStep) : new Vector2(steps * WheelStep, 0);
        var from = (target ?? Content.At) - Content.At;
        target = Content.At + from + by + FindWayBack(from + by);
        Velocity = Vector2.Zero;
    }

    protected internal override void Disabled()
    {
        IsDragging = false;
        Stop();
    }
}
