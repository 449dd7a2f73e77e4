namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Draws text in the world, such as points over a fight. The alignment is relative to the object's position.
/// </summary>
public sealed class TextRenderer : Renderer, IColored
{
    private readonly TextBody body = new(static () => { }) { Wraps = false, Style = LetterStyle.Label };
    private readonly LetterDrawer drawer = new();

    public string Value
    {
        get => body.Value;
        set => body.Value = value ?? "";
    }

    /// <summary>Set to false for player names and other untrusted text.</summary>
    public bool ReadsTags
    {
        get => body.ReadsTags;
        set => body.ReadsTags = value;
    }

    public LetterStyle Style
    {
        get => body.Style;
        set => body.Style = value;
    }

    /// <summary>The font size in pixels at 1920 × 1080, before the object's scale.</summary>
    public float Size
    {
        get => body.Size;
        set => body.Size = value;
    }

    public TextAlign Align
    {
        get => body.Align;
        set => body.Align = value;
    }
    public Color Color { get; set; } = Color.White;
    public Color? LowerColor { get; set; }
    public Color OutlineColor { get; set; } = Color.Hex("#2c2138");

    protected internal override float Reach
    {
        get
        {
            var scale = Object.Scale;
            return body.Measure(float.MaxValue).Length()
                * SpriteRenderer.UnitsPerPixel
                * Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
        }
    }

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (Color.A <= 0 || Value.Length == 0 || view.Host is null)
            return;
        body.Fit(Vector2.Zero, Vector2.Zero);
        var brush = Object.World.Widgets.WorldBrush;
        brush.Begin(view);
        brush.Take(Object, SpriteRenderer.UnitsPerPixel);
        drawer.Draw(brush, body, Color, LowerColor, OutlineColor);
        brush.EndWidget();
        brush.End(list);
    }
}
