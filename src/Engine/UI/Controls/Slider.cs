namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Layout;
using Marchwyn.Engine.UI.Pointer;

/// <summary>A value set by dragging a handle, or by pressing anywhere on the track.</summary>
public sealed class Slider : Control
{
    private float value;
    private float lowest;
    private float highest = 1;

    /// <summary>Setting it from code raises no event.</summary>
    public float Value
    {
        get => value;
        set
        {
            this.value = Fit(value);
            Show();
        }
    }

    public float Lowest
    {
        get => lowest;
        set
        {
            lowest = value;
            Value = this.value;
        }
    }

    public float Highest
    {
        get => highest;
        set
        {
            highest = value;
            Value = this.value;
        }
    }

    public bool IsWhole { get; set; }
    public bool IsUpright { get; set; }

    /// <summary>Its anchors follow the value across its parent.</summary>
    public Rect? Handle { get; set; }

    /// <summary>Its fill follows the value.</summary>
    public Image? Bar { get; set; }

    /// <summary>Raised when the player changes the value, also during a drag.</summary>
    public event Action<float>? Changed;

    /// <summary>The value mapped to the range 0 to 1.</summary>
    public float Share => highest > lowest ? (value - lowest) / (highest - lowest) : 0;

    protected internal override void Enabled() => Show();

    protected internal override void PointerPressed(Touch touch)
    {
        base.PointerPressed(touch);
        Pull(touch);
    }

    protected internal override void DragBegan(Touch touch) => Pull(touch);

    protected internal override void Dragged(Touch touch) => Pull(touch);

    private void Pull(Touch touch)
    {
        var track = Handle?.Object.Parent?.OwnRect ?? Rect;
        if (!IsUsable || track.ToLocal(touch.Place) is not { } point)
            return;
        var share = (point - track.Min) / Vector2.Max(track.Max - track.Min, Vector2.One);
        float pulled = Fit(lowest + (highest - lowest) * Math.Clamp(IsUpright ? share.Y : share.X, 0, 1));
        if (pulled == value)
            return;
        Value = pulled;
        Guard.Raise(this, Changed, pulled);
    }

    private float Fit(float wanted)
    {
        wanted = Math.Clamp(wanted, lowest, Math.Max(lowest, highest));
        return IsWhole ? MathF.Round(wanted) : wanted;
    }

    private void Show()
    {
        if (Bar is not null)
            Bar.Fill = Share;
        if (Handle is null)
            return;
        Handle.Anchor = IsUpright ? Anchor.At(0.5f, Share) : Anchor.At(Share, 0.5f);
        Handle.Pivot = new Vector2(0.5f);
    }
}
