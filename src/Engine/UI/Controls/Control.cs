namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// Something to press. It shows its state by itself: grey while it can't be used; pressed as the sprite says that is
/// named like its picture's with "-pressed" after it, or else a little darker.
/// </summary>
public abstract class Control : Widget
{
    private static readonly Color Dark = new(0.86f, 0.86f, 0.88f);

    private Image? face;

    /// <summary>False: it is there, but can't be used.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>The picture that shows the state; the object's own one unless told otherwise.</summary>
    public Image? Face
    {
        get => face ?? Get<Image>();
        set => face = value;
    }

    /// <summary>How far that which lies on the control sinks while it is pressed, when there is a picture for that.</summary>
    public float Sink { get; set; } = 6;

    /// <summary>Enabled, interactable and below groups that are.</summary>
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

    /// <summary>The finger is on it.</summary>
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
