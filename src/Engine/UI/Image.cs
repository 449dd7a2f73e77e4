namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;

/// <summary>Fills its rectangle with a sprite or, without one, with a colour. Holds off the pointer, however faint it is.</summary>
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
            // asked for early, so that it is there when its screen opens
            sprite?.Want(Object.World.PictureHost);
            if (isLarger)
                Object.OwnRect?.ContentChanged();
        }
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>How much of it is seen, from 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Stays as wide to high as it was drawn and fits into the rectangle.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>Lets the pointer through to what lies behind.</summary>
    public bool LetsThrough { get; set; }

    /// <summary>What the control on the picture makes of it while it is pressed or switched off.</summary>
    internal Sprite? StateSprite { get; set; }
    internal Color StateColor { get; set; } = Color.White;

    internal override bool Blocks => !LetsThrough;

    internal override int SizeRank => sprite is null ? 0 : 1;

    internal override float NaturalWidth() => sprite?.BodySize.X ?? 0;

    internal override float NaturalHeight(float width) => sprite?.BodySize.Y ?? 0;

    /// <summary>Makes the rectangle as large as the sprite was drawn.</summary>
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
            var plain = brush.View.Host!.White; // nothing is drawn without a host
            new PictureMap(plain, min, max).Draw(brush, FillFrom, Fill, Paint(tint, brush.Alpha));
            return;
        }
        if (KeepsAspect)
            FitAspect(sprite.BodySize, ref min, ref max);
        var size = max - min;
        // while a widget grows or shrinks, its picture isn't painted anew for each size on the way
        if (fitted?.Name != sprite.Name || (size == lastSize && size != fittedSize))
            (fitted, fittedSize) = (sprite.For(size), size);
        lastSize = size;
        // until the picture for a new state or size is painted, the old one stays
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

/// <summary>Where a picture that is only partly seen begins.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,

    /// <summary>Around the middle, beginning at the top.</summary>
    Clockwise,
    CounterClockwise,
}
