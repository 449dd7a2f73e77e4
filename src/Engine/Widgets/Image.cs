namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>Fills its rectangle with a sprite or, without one, with a colour. Holds off the pointer, however faint it is.</summary>
public sealed partial class Image : Widget, IColored
{
    private Sprite? sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            bool isLarger = sprite?.BodySize != value?.BodySize;
            sprite = value;
            // asked for now, so that it is there when its screen opens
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
            var white = brush.View.Host!.White; // nothing is drawn without a host
            new PictureMap(white, min, max).Draw(brush, FillFrom, Fill, Paint(tint, brush.Alpha));
            return;
        }
        // until the picture for a new state is painted, the old one stays
        var shown = StateSprite is not null && brush.View.IsReady(StateSprite) ? StateSprite : sprite;
        if (!brush.View.IsReady(shown))
            return;
        if (KeepsAspect)
            FitAspect(shown.BodySize, ref min, ref max);
        Draw(brush, shown, min, max, Paint(tint, brush.Alpha));
        if (Grey > 0 && brush.View.IsReady(sprite.Grey))
            Draw(brush, sprite.Grey, min, max, Paint(tint, brush.Alpha * Grey));
        if (White > 0 && brush.View.IsReady(sprite.White))
            Draw(brush, sprite.White, min, max, Paint(Color.White, tint.A * brush.Alpha * White));
        if (Shine is > -1.5f and < 1.5f && brush.View.IsReady(sprite.White))
            new PictureMap(sprite.White, min, max).DrawShine(brush, Shine, tint.A * brush.Alpha);
    }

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
    Left, Right, Bottom, Top,

    /// <summary>Around the middle, beginning at the top.</summary>
    Clockwise, CounterClockwise,
}
