namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Draws text in the world, such as floating score numbers. The alignment is relative to the object's position.
/// </summary>
public sealed class TextRenderer : Renderer, IColored
{
    private readonly TextBlock block = new(static () => { }) { Wraps = false, Style = TextStyle.Label };
    private readonly GlyphDrawer drawer = new();

    public string Value
    {
        get => block.Value;
        set => block.Value = value ?? "";
    }

    /// <summary>Set to false for player names and other untrusted text.</summary>
    public bool ParsesTags
    {
        get => block.ParsesTags;
        set => block.ParsesTags = value;
    }

    public TextStyle Style
    {
        get => block.Style;
        set => block.Style = value;
    }

    /// <summary>The font size in pixels at 1920 × 1080, before the object's scale.</summary>
    public float Size
    {
        get => block.Size;
        set => block.Size = value;
    }

    public TextAlign Align
    {
        get => block.Align;
        set => block.Align = value;
    }
    public Color Color { get; set; } = Color.White;
    public Color? LowerColor { get; set; }
    public Color OutlineColor { get; set; } = Color.Hex("#2c2138");

    /// <summary>Width and height in world units, before the object's scale.</summary>
    public Vector2 Extent => block.Measure(float.MaxValue) * SpriteRenderer.UnitsPerPixel;

    protected internal override float BoundsRadius
    {
        get
        {
            var scale = Object.Scale;
            return Extent.Length() * Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
        }
    }

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (Color.A <= 0 || Value.Length == 0 || view.Baker is null)
            return;
        block.LayOut(Vector2.Zero, Vector2.Zero);
        var context = Object.World.Widgets.WorldContext;
        context.Begin(view);
        context.BeginObject(Object, SpriteRenderer.UnitsPerPixel);
        drawer.Draw(context, block, Color, LowerColor, OutlineColor);
        context.EndWidget();
        context.End(list);
    }
}
