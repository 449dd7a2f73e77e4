namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.UI.Drawing;

/// <summary>
/// A sheet of widgets. It covers the screen, or stands in the world where its object is. Inside another one it can
/// give its widgets an order of their own.
/// </summary>
public sealed class Canvas : Widget
{
    /// <summary>Pixels at 1920 × 1080 that one world unit of the interface's plane covers.</summary>
    public const float PixelsPerUnit = 15;

    private static readonly Vector2 Drawn = new(1920, 1080);

    private CanvasFit fit;

    /// <summary>Larger values cover smaller ones.</summary>
    public int Order { get; set; }

    /// <summary>For a canvas inside another one: its widgets follow its own order, not their place in the tree.</summary>
    public bool HasOwnOrder { get; set; }

    /// <summary>Whether its widgets feel the pointer and hold it off.</summary>
    public bool TakesInput { get; set; } = true;

    /// <summary>Stands in the world, drawn by the battlefield's camera above everything there.</summary>
    public bool IsInWorld { get; set; }

    /// <summary>Which measure of 1920 × 1080 stays when the screen has another shape.</summary>
    public CanvasFit Fit
    {
        get => fit;
        set
        {
            fit = value;
            Object.OwnRect?.MarkStale();
        }
    }

    /// <summary>The measures for which everything is drawn.</summary>
    public Vector2 ReferenceSize => Drawn;

    /// <summary>The size of the screen, in its own pixels.</summary>
    public Vector2 PixelSize => Object.World.Input.ScreenSize;

    /// <summary>Pixels of the screen that one pixel at 1920 × 1080 covers.</summary>
    public float PixelScale => ScaleFor(PixelSize, fit);

    /// <summary>Not a part of another canvas.</summary>
    internal bool IsOutermost => Object.Parent?.GetInParents<Canvas>() is null;

    internal static float ScaleFor(Vector2 screen, CanvasFit fit) =>
        fit switch
        {
            CanvasFit.Width => screen.X / Drawn.X,
            CanvasFit.Height => screen.Y / Drawn.Y,
            _ => ScaleFor(screen, screen.X / screen.Y < 2 ? CanvasFit.Width : CanvasFit.Height),
        };

    /// <summary>Spans the object over the screen and returns how many drawn pixels that is.</summary>
    internal Vector2 FitScreen()
    {
        float scale = PixelScale;
        Object.Place(Vector3.Zero);
        Object.LocalScale = new Vector3(scale / (PixelsPerUnit * ScaleFor(PixelSize, CanvasFit.ByShape)));
        return PixelSize / scale;
    }

    internal override void Shape(ref Inherited look)
    {
        if (HasOwnOrder)
        {
            look.Order = Order;
            // a list that opens in a scroll view lies above the view, not in it
            look.Clip = null;
        }
        look.TakesInput &= TakesInput;
    }

    protected internal override void Enabled() => Object.World.Widgets.Add(this);

    protected internal override void Disabled() => Object.World.Widgets.Remove(this);
}

/// <summary>What a canvas keeps of 1920 × 1080 on a screen of another shape.</summary>
public enum CanvasFit
{
    /// <summary>The width on screens less than twice as wide as high, the height from there on.</summary>
    ByShape,
    Width,
    Height,
}
