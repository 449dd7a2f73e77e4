namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// The base of pressable widgets. It turns grey while disabled. While pressed it shows the sprite's "-pressed" variant,
/// or darkens if there is none. Under the pointer it lights up and lifts its children.
/// </summary>
public abstract class Control : Widget
{
    private const float HoverLight = 0.14f;
    private const float HoverLift = 3;

    /// <summary>A higher control is a backdrop, which does not react to hovering.</summary>
    private const float MaxHoverHeight = 700;

    private static readonly Color PressedTint = new(0.86f, 0.86f, 0.88f);

    private Image? face;

    /// <summary>Raised when a player clicks any control, usable or not, before the control reacts.</summary>
    public static event Action<Control>? AnyClicked;

    /// <summary>False keeps it visible but disables it.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>The image that shows the state; by default the object's own.</summary>
    public Image? Face
    {
        get => face ?? Get<Image>();
        set => face = value;
    }

    /// <summary>How far the children move down while the "-pressed" sprite is shown.</summary>
    public float PressedOffset { get; set; } = 6;

    /// <summary>Enabled and interactable, and so are all canvas groups above it.</summary>
    public bool IsUsable
    {
        get
        {
            if (!IsInteractable || !IsRunning)
                return false;
            for (var ancestor = Object; ancestor is not null; ancestor = ancestor.Parent)
                if (ancestor.Get<CanvasGroup>() is { IsRunning: true, IsInteractable: false })
                    return false;
            return true;
        }
    }

    /// <summary>Whether the pointer is down on it.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>Whether the pointer is over it.</summary>
    public bool IsHovered { get; internal set; }

    private bool ShowsHover => IsHovered && !IsPressed && IsUsable && Rect.Max.Y - Rect.Min.Y <= MaxHoverHeight;

    internal override void ModifyState(ref InheritedState state)
    {
        if (Face is not { } image)
            return;
        bool isDisabled = !IsInteractable || !state.IsInteractable;
        image.StateSprite =
            isDisabled ? image.Sprite?.Grey
            : IsPressed ? image.Sprite?.Variant("-pressed")
            : null;
        image.StateColor = IsPressed && image.StateSprite is null ? PressedTint : Color.White;
        image.StateWhite = ShowsHover ? HoverLight : 0;
    }

    internal override void ModifyChildState(ref InheritedState state)
    {
        if (IsPressed && Face?.StateSprite is { Filter: SpriteFilter.None })
            state.Shift += state.List.View.ToPixelDirection(Object.Up * (-PressedOffset * Object.Scale.Y));
        else if (ShowsHover)
            state.Shift += state.List.View.ToPixelDirection(Object.Up * (HoverLift * Object.Scale.Y));
    }

    protected internal override void Created() =>
        Face?.Sprite?.Variant("-pressed")?.RequestBake(Object.World.TextureBaker);

    protected internal override void PointerPressed(PointerEvent pointer) => IsPressed = IsUsable;

    protected internal override void PointerReturned(PointerEvent pointer) => IsPressed = IsUsable;

    protected internal override void PointerLeft(PointerEvent pointer) => IsPressed = false;

    protected internal override void PointerReleased(PointerEvent pointer) => IsPressed = false;

    protected internal override void PointerClicked(PointerEvent pointer) => SafeCall.Raise(this, AnyClicked, this);

    protected internal override void Disabled() => IsPressed = false;
}
