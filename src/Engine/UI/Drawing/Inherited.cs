namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>What a widget takes over from those above it.</summary>
internal struct Inherited
{
    public WidgetWalk Walk;
    public float Alpha;
    public ClipBox? Clip;

    /// <summary>In pixels of the screen: a pressed button's label moves with its face.</summary>
    public Vector2 Shift;

    public int Order;
    public bool TakesInput;
    public bool IsInteractable;
    public bool IsHidden;

    public static Inherited Of(Canvas canvas, WidgetWalk walk) =>
        new()
        {
            Walk = walk,
            Alpha = 1,
            Order = canvas.Order,
            TakesInput = true,
            IsInteractable = true,
        };
}
