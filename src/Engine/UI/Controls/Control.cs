namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// The base of pressable widgets. It turns grey while disabled. While pressed it shows the sprite's "-pressed" variant,
/// or darkens if there is none.
/// </summary>
public abstract class Control : Widget
{
    private static readonly Color Dark = new(0.86f, 0.86f, 0.88f);

    private Image? face;

    /// <summary>False keeps it visible but disables it.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>The image that shows the state; by default the object's own.</summary>
    public Image? Face
    {
        get => face ?? Get<Image>();
        set => face = value;
    }

    /// <summary>How far the children move down while the "-pressed" sprite is shown.</summary>
    public float Sink { get; set; } = 6;

    /// <summary>Enabled and interactable, and so are all canvas groups above it.</summary>
    public bool IsUsable
    {
        get
        {
            if (!IsInteractable || !IsRunning)
                return false;
            for (var place = Object; place is not null; place = place.Parent)
                if (place.Get<CanvasGroup>() is { IsRunning: true, IsInteractable: false })
                    return false;
            return true;
        }
    }

    /// <summary>Whether the pointer is down on it.</summary>
    public bool IsHeld { get; private set; }

    internal override void Shape(ref Inherited look)
    {
        if (Face is not { } shown)
            return;
        bool isOff = !IsInteractable || !look.IsInteractable;
        shown.StateSprite =
            isOff ? shown.Sprite?.Grey
            : IsHeld ? shown.Sprite?.Variant("-pressed")
            : null;
        shown.StateColor = IsHeld && shown.StateSprite is null ? Dark : Color.White;
    }

    internal override void ShapeChildren(ref Inherited look)
    {
        if (IsHeld && Face?.StateSprite is { Look: SpriteLook.AsDrawn })
            look.Shift += look.Walk.View.ToPixelDirection(Object.Up * (-Sink * Object.Scale.Y));
    }

    protected internal override void Created() => Face?.Sprite?.Variant("-pressed")?.Want(Object.World.PictureHost);

    protected internal override void PointerPressed(Touch touch) => IsHeld = IsUsable;

    protected internal override void PointerReturned(Touch touch) => IsHeld = IsUsable;

    protected internal override void PointerLeft(Touch touch) => IsHeld = false;

    protected internal override void PointerReleased(Touch touch) => IsHeld = false;

    protected internal override void Disabled() => IsHeld = false;
}
