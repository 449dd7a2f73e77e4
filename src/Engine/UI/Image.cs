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
    private Queue<Sprite>? upcoming;
    private Sprite? fitted;
    private Sprite? lastDrawn;
    private Sprite? awaited;
    private Vector2 fittedSize;
    private Vector2 lastSize;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            bool hasSizeChanged = sprite?.BodySize != value?.BodySize;
            sprite = value;
            // request it early, so that it is baked when its screen opens
            sprite?.RequestBake(Object.World.TextureBaker);
            if (hasSizeChanged)
                Object.RectOrNull?.ContentChanged();
        }
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>The visible fraction, 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Fits the sprite into the rectangle, preserving its aspect ratio.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>For an image whose object is scaled up: bakes the sprite that much larger, to keep it sharp.</summary>
    public float Magnification { get; set; } = 1;

    /// <summary>Sprites of the same size that it will show later; they are baked ahead, one after another.</summary>
    public Queue<Sprite> Upcoming => upcoming ??= [];

    /// <summary>This image is not drawn until that one has a picture, like a shadow and what casts it.</summary>
    public Image? Body { get; set; }

    /// <summary>Lets pointer input pass through.</summary>
    public bool IgnoresPointer { get; set; }

    /// <summary>The sprite override that a control sets while it is pressed or disabled.</summary>
    internal Sprite? StateSprite { get; set; }
    internal Color StateColor { get; set; } = Color.White;
    internal float StateWhite { get; set; }

    internal override bool BlocksPointer => !IgnoresPointer;

    internal override int SizePriority => sprite is null ? 0 : 1;

    internal override float PreferredWidth() => sprite?.BodySize.X ?? 0;

    internal override float PreferredHeight(float width) => sprite?.BodySize.Y ?? 0;

    /// <summary>Resizes the rectangle to the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (sprite is not null)
            (Rect.Width, Rect.Height) = (sprite.BodySize.X, sprite.BodySize.Y);
    }

    internal override void Draw(WidgetDrawContext context)
    {
        if (Color.A <= 0 || Fill <= 0 || Body is { lastDrawn: null })
            return;
        var tint = Color * StateColor;
        var (min, max) = (Rect.Min, Rect.Max);
        if (sprite is null)
        {
            var plain = context.View.Baker!.White; // nothing is drawn without a baker
            new NineSlice(plain, min, max).Draw(context, FillFrom, Fill, Premultiply(tint, context.Alpha));
            return;
        }
        if (KeepsAspect)
            FitAspect(sprite.BodySize, ref min, ref max);
        var size = (max - min) * Magnification;
        // rebake only once the size is stable, not for every size of a resize animation
        if (fitted?.Name != sprite.Name || (size == lastSize && size != fittedSize))
            (fitted, fittedSize) = (sprite.ForSize(size), size);
        lastSize = size;
        // a flip book may move on faster than its frames are baked: a late frame is better than an old one
        if (awaited is { Region.IsBaked: true })
            (lastDrawn, awaited) = (awaited, null);
        var source = IfBaked(context, StateSprite?.ForSize(size)) ?? IfBaked(context, fitted);
        awaited = source is null ? awaited ?? fitted : null;
        // keep the previous sprite until the one for a new state or size is baked
        source ??= lastDrawn ?? (sprite.Region.IsBaked ? sprite : null);
        if (source is null)
            return;
        lastDrawn = source;
        if (source == fitted && upcoming is { Count: > 0 } && context.View.IsReady(upcoming.Peek().ForSize(size)))
            upcoming.Dequeue();
        Draw(context, source, min, max, Premultiply(tint, context.Alpha));
        if (Grey > 0 && IfBaked(context, fitted.Grey) is { } grey)
            Draw(context, grey, min, max, Premultiply(tint, context.Alpha * Grey));
        float whiteness = Math.Max(White, StateWhite);
        if (whiteness > 0 && IfBaked(context, fitted.White) is { } white)
            Draw(context, white, min, max, Premultiply(Color.White, tint.A * context.Alpha * whiteness));
        if (Shine is > -1.5f and < 1.5f && IfBaked(context, fitted.White) is { } light)
            new NineSlice(light, min, max).DrawShine(context, Shine, tint.A * context.Alpha);
    }

    private static Sprite? IfBaked(WidgetDrawContext context, Sprite? requested) =>
        requested is not null && context.View.IsReady(requested) ? requested : null;

    private static void FitAspect(Vector2 nativeSize, ref Vector2 min, ref Vector2 max)
    {
        var space = max - min;
        var size = nativeSize * Math.Min(space.X / nativeSize.X, space.Y / nativeSize.Y);
        min += (space - size) / 2;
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
