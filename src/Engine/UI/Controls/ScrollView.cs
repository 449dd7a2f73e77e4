namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;
using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// Clips larger content and scrolls it by dragging, with inertia. Content that fits is aligned to the upper left.
/// </summary>
public sealed partial class ScrollView : Widget
{
    /// <summary>The fraction of the velocity that remains after one second.</summary>
    private const float InertiaDecay = 0.135f;

    /// <summary>
    /// The fraction of the distance that remains after one second of springing back or scrolling to a target.
    /// </summary>
    private const float SettleDecay = 1e-5f;

    /// <summary>Reference pixels per step of the mouse wheel.</summary>
    private const float WheelStep = 120;

    private Vector2 dragStart;
    private Vector2 contentStart;
    private Vector2 lastTrackedPosition;
    private Vector2? target;

    /// <summary>The rectangle that is scrolled.</summary>
    public Rect Content { get; set; }

    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;

    /// <summary>Comes to rest with the nearest child of the content centred.</summary>
    public bool Snaps { get; set; }

    /// <summary>The content's velocity in reference pixels per second. Set it to stop or fling the content.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragging { get; private set; }

    /// <summary>The scroll position, from 0 at the upper left to 1 at the lower right.</summary>
    [PublicAPI]
    public Vector2 NormalizedPosition
    {
        get
        {
            var (min, max) = GetContentBounds();
            var range = Vector2.Max(max - min - (Rect.Max - Rect.Min), new Vector2(0.001f));
            return Vector2.Clamp(
                new Vector2(Rect.Min.X - min.X, max.Y - Rect.Max.Y) / range,
                Vector2.Zero,
                Vector2.One
            );
        }
        set
        {
            var (min, max) = GetContentBounds();
            var range = Vector2.Max(max - min - (Rect.Max - Rect.Min), Vector2.Zero);
            Stop();
            Content.At += ConstrainToAxes(
                new Vector2(Rect.Min.X - range.X * value.X - min.X, Rect.Max.Y + range.Y * value.Y - max.Y)
            );
        }
    }

    /// <summary>Centres a child of the content, within the scroll limits.</summary>
    public void ScrollTo(Rect child, bool isSmooth = true)
    {
        target = Content.At + OffsetToCenter(child);
        target += GetOverscrollCorrection(target.Value - Content.At);
        Velocity = Vector2.Zero;
        if (isSmooth)
            return;
        Content.At = target.Value;
        target = null;
    }

    /// <summary>Brings the content within the scroll limits at once, without the bounce.</summary>
    public void ClampContent()
    {
        Stop();
        Content.At += GetOverscrollCorrection(Vector2.Zero);
    }

    public void Stop()
    {
        Velocity = Vector2.Zero;
        target = null;
    }

    /// <summary>A press stops the content, unless the view snaps and has to reach a resting position.</summary>
    internal void HandlePress()
    {
        if (!Snaps)
            Stop();
    }

    internal bool ScrollsAlong(Vector2 direction) =>
        Math.Abs(direction.X) > Math.Abs(direction.Y) ? IsHorizontal : IsVertical;

    internal override void ModifyChildState(ref InheritedState state) => RectMask.ClipTo(Object, ref state);

    protected internal override void DragBegan(PointerEvent pointer)
    {
        Stop();
        IsDragging = true;
        dragStart = Rect.ToLocal(pointer.Start) ?? default;
        contentStart = lastTrackedPosition = Content.At;
    }

    protected internal override void Dragged(PointerEvent pointer)
    {
        if (Rect.ToLocal(pointer.Position) is not { } point)
            return;
        var before = Content.At;
        var requested = ConstrainToAxes(contentStart + point - dragStart - before);
        // overscroll meets increasing resistance
        Content.At += requested + RubberBand(GetOverscrollCorrection(requested));
    }

    protected internal override void DragEnded(PointerEvent pointer)
    {
        IsDragging = false;
        TrackVelocity(Time.RealDelta);
        if (Snaps && FindNearest(Velocity * 0.2f) is { } child)
            ScrollTo(child);
    }

    protected internal override void WheelScrolled(float steps)
    {
        var offset = IsVertical ? new Vector2(0, -steps * WheelStep) : new Vector2(steps * WheelStep, 0);
        var from = (target ?? Content.At) - Content.At;
        target = Content.At + from + offset + GetOverscrollCorrection(from + offset);
        Velocity = Vector2.Zero;
    }

    protected internal override void Disabled()
    {
        IsDragging = false;
        Stop();
    }
}
