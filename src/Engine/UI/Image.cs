namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;

/// <summary>
/// Fills its rectangle with a sprite, or with a solid colour. It blocks the pointer regardless of its alpha.
/// </summary>
public sealed partial class Image : Widget, IColored
{
    private Sprite? sprite;
    private Sprite? fitted;
    private Sprite? drawn;
    private Vector2 fittedSize;
    private Vector2 lastSize;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            bool isLarger = sprite?.BodySize != value?.BodySize;
            sprite = value;
            // request it early, so that it is baked when its screen opens
            sprite?.Want(Object.World.PictureHost);
            if (isLarger)
                Object.OwnRect?.ContentChanged();
        }
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>The visible fraction, 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Fits the sprite into the rectangle, preserving its aspect ratio.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>Lets the pointer through to what lies behind.</summary>
    public bool LetsThrough { get; set; }

    /// <summary>The sprite override that a control sets while it is pressed or disabled.</summary>
    internal Sprite? StateSprite { get; set; }
    internal Color StateColor { get; set; } = Color.White;

    internal override bool Blocks => !LetsThrough;

    internal override int SizeRank => sprite is null ? 0 : 1;

    internal override float NaturalWidth() => sprite?.BodySize.X ?? 0;

    internal override float NaturalHeight(float width) => sprite?.BodySize.Y ?? 0;

    /// <summary>Resizes the rectangle to the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (sprite is not null)
            (Rect.Width, Rect.Height) = (sprite.BodySize.X, sprite.BodySize.Y);
    }

    internal override void Draw(Brush brush)
    {
        if (Color.A <= 0 || Fill <= 0)
            return;
        var tint = Color * StateColor;
        var (min, max) = (Rect.Min, Rect.Max);
        if (sprite is null)
        {
            var plain = brush.View.Host!.White; // nothing is drawn without a baker
            new PictureMap(plain, min, max).Draw(brush, FillFrom, Fill, Paint(tint, brush.Alpha));
            return;
        }
        if (KeepsAspect)
            FitAspect(sprite.BodySize, ref min, ref max);
        var size = max - min;
        // rebake only once the size is stable, not for every size of a resize animation
        if (fitted?.Name != sprite.Name || (size == lastSize && size != fittedSize))
            (fitted, fittedSize) = (sprite.For(size), size);
        lastSize = size;
        // keep the previous sprite until the one for a new state or size is baked
        var shown =
            Ready(brush, StateSprite?.For(size))
            ?? Ready(brush, fitted)
            ?? drawn
            ?? (sprite.Region.IsBaked ? sprite : null);
        if (shown is null)
            return;
        drawn = shown;
        Draw(brush, shown, min, max, Paint(tint, brush.Alpha));
        if (Grey > 0 && Ready(brush, fitted.Grey) is { } grey)
            Draw(brush, grey, min, max, Paint(tint, brush.Alpha * Grey));
        if (White > 0 && Ready(brush, fitted.White) is { } white)
            Draw(brush, white, min, max, Paint(Color.White, tint.A * brush.Alpha * White));
        if (Shine is > -1.5f and < 1.5f && Ready(brush, fitted.White) is { } light)
            new PictureMap(light, min, max).DrawShine(brush, Shine, tint.A * brush.Alpha);
    }

    private static Sprite? Ready(Brush brush, Sprite? wanted) =>
        wanted is not null && brush.View.IsReady(wanted) ? wanted : null;

    private static void FitAspect(Vector2 drawn, ref Vector2 min, ref Vector2 max)
    {
        var room = max - min;
        var size = drawn * Math.Min(room.X / drawn.X, room.Y / drawn.Y);
        min += (room - size) / 2;
        max = min + size;
    }
}

/// <summary>The edge or direction from which an image fills.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,

    /// <summary>Radial, starting at the top.</summary>
    Clockwise,
    CounterClockwise,
}
