namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>The draw and input state that a widget inherits from its ancestors.</summary>
internal struct InheritedState
{
    public WidgetList List;
    public float Alpha;
    public ClipRect? Clip;

    /// <summary>An offset in screen pixels, which moves a pressed button's label with its face.</summary>
    public Vector2 Shift;

    public int Order;
    public bool TakesInput;
    public bool IsInteractable;
    public bool IsHidden;

    public static InheritedState ForCanvas(Canvas canvas, WidgetList list) =>
        new()
        {
            List = list,
            Alpha = 1,
            Order = canvas.Order,
            TakesInput = true,
            IsInteractable = true,
        };
}
