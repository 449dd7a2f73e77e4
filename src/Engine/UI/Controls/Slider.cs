/*
 * Turns a pointer position on the track into a value within a range and shows it with a handle and
 * a bar. Presses and drags end in DragTo, which constrains the new value, stores it through Value
 * and then raises Changed. Setting Value or either limit from code runs the same constraint and
 * redraw without the event.
 */
namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Layout;
using Marchwyn.Engine.UI.Pointer;

/// <summary>A value set by dragging a handle, or by pressing anywhere on the track.</summary>
public sealed class Slider : Control
{
    private float value;
    private float minValue;
    private float maxValue = 1;

    /// <summary>Setting it from code raises no event.</summary>
    public float Value
    {
        get => value;
        set
        {
            this.value = Constrain(value);
            UpdateVisuals();
        }
    }

    public float MinValue
    {
        get => minValue;
        set
        {
            // The current value is constrained again at once. Set the limits before the value: 50
            // assigned while the maximum is 1 is stored as 1, and raising the maximum later
            // doesn't bring it back.
            minValue = value;
            Value = this.value;
        }
    }

    public float MaxValue
    {
        get => maxValue;
        set
        {
            maxValue = value;
            Value = this.value;
        }
    }

    public bool IsInteger { get; set; }
    public bool IsVertical { get; set; }

    /// <summary>Its anchors follow the value across its parent.</summary>
    public Rect? Handle { get; set; }

    /// <summary>Its fill follows the value.</summary>
    public Image? Bar { get; set; }

    /// <summary>Raised when the player changes the value, also during a drag.</summary>
    public event Action<float>? Changed;

    /// <summary>The value mapped to the range 0 to 1.</summary>
    public float NormalizedValue => maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;

    protected internal override void Enabled() => UpdateVisuals();

    protected internal override void PointerPressed(PointerEvent pointer)
    {
        base.PointerPressed(pointer);
        DragTo(pointer);
    }

    protected internal override void DragBegan(PointerEvent pointer) => DragTo(pointer);

    protected internal override void Dragged(PointerEvent pointer) => DragTo(pointer);

    private void DragTo(PointerEvent pointer)
    {
        // The handle's anchors are relative to its parent, so the pointer is measured against that
        // same rectangle.
        var track = Handle?.Object.Parent?.RectOrNull ?? Rect;
        if (!IsUsable || track.ToLocal(pointer.Position) is not { } point)
            return;
        // The lower bound of 1 avoids dividing by zero on an empty track. On a track from -100 to
        // 100, a point at 50 gives 0.75.
        var fraction = (point - track.Min) / Vector2.Max(track.Max - track.Min, Vector2.One);
        float newValue = Constrain(
            minValue + (maxValue - minValue) * Math.Clamp(IsVertical ? fraction.Y : fraction.X, 0, 1)
        );
        // Comparing after the constraint keeps small movements within one integer step from
        // raising the event.
        if (newValue == value)
            return;
        Value = newValue;
        SafeCall.Raise(this, Changed, newValue);
    }

    private float Constrain(float requested)
    {
        // Math.Clamp throws if its limits are reversed, which can occur while they are set one
        // after the other; the minimum then wins.
        requested = Math.Clamp(requested, minValue, Math.Max(minValue, maxValue));
        // Halves round to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
        return IsInteger ? MathF.Round(requested) : requested;
    }

    private void UpdateVisuals()
    {
        if (Bar is not null)
            Bar.Fill = NormalizedValue;
        if (Handle is null)
            return;
        Handle.Anchor = IsVertical ? Anchor.At(0.5f, NormalizedValue) : Anchor.At(NormalizedValue, 0.5f);
        Handle.Pivot = new Vector2(0.5f);
    }
}
