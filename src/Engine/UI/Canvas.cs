namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.UI.Drawing;

/// <summary>
/// The root of a widget tree, covering the screen or placed in the world. A nested canvas can override its widgets'
/// draw order.
/// </summary>
public sealed class Canvas : Widget
{
    /// <summary>Reference pixels per world unit on the UI plane.</summary>
    public const float PixelsPerUnit = 15;

    /// <summary>The screen for which the interface is authored.</summary>
    public static readonly Vector2 Reference = new(1920, 1080);

    private CanvasFit fit;

    /// <summary>Higher orders draw on top.</summary>
    public int Order { get; set; }

    /// <summary>
    /// For a nested canvas: its widgets are sorted by its order instead of their position in the tree.
    /// </summary>
    public bool HasOwnOrder { get; set; }

    /// <summary>Whether its widgets receive and block pointer input.</summary>
    public bool TakesInput { get; set; } = true;

    /// <summary>Placed in the world and drawn by world cameras, on top of all renderers.</summary>
    public bool IsInWorld { get; set; }

    /// <summary>How the canvas scales on screens with another aspect ratio.</summary>
    public CanvasFit Fit
    {
        get => fit;
        set
        {
            fit = value;
            Object.RectOrNull?.MarkDirty();
        }
    }

    /// <summary>The screen size in physical pixels.</summary>
    public Vector2 PixelSize => Object.World.Input.ScreenSize;

    /// <summary>Screen pixels per reference pixel.</summary>
    public float PixelScale => ScaleFor(PixelSize, fit);

    /// <summary>Not nested in another canvas.</summary>
    internal bool IsOutermost => Object.Parent?.GetInParents<Canvas>() is null;

    internal static float ScaleFor(Vector2 screen, CanvasFit fit) =>
        fit switch
        {
            CanvasFit.Width => screen.X / Reference.X,
            CanvasFit.Height => screen.Y / Reference.Y,
            _ => Math.Min(ScaleFor(screen, CanvasFit.Width), ScaleFor(screen, CanvasFit.Height)),
        };

    /// <summary>Scales the object to cover the screen and returns the size in reference pixels.</summary>
    internal Vector2 FitScreen()
    {
        float scale = PixelScale;
        Object.SetPositionFromLayout(Vector3.Zero);
        Object.LocalScale = new Vector3(scale / (PixelsPerUnit * ScaleFor(PixelSize, CanvasFit.ByAspectRatio)));
        return PixelSize / scale;
    }

    internal override void ModifyState(ref InheritedState state)
    {
        if (HasOwnOrder)
        {
            state.Order = Order;
            // a drop-down list inside a scroll view must not be clipped by it
            state.Clip = null;
        }
        state.TakesInput &= TakesInput;
    }

    protected internal override void Enabled() => Object.World.Widgets.Add(this);

    protected internal override void Disabled() => Object.World.Widgets.Remove(this);
}

/// <summary>Which dimension of 1920 × 1080 a canvas keeps on a screen with another aspect ratio.</summary>
public enum CanvasFit
{
    /// <summary>Whichever leaves room for all of it.</summary>
    ByAspectRatio,
    Width,
    Height,
}
