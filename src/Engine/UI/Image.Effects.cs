namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;

public sealed partial class Image
{
    /// <summary>The blend towards a white silhouette, 0 to 1.</summary>
    public float White { get; set; }

    /// <summary>The blend towards greyscale, 0 to 1.</summary>
    public float Grey { get; set; }

    /// <summary>The position of a shine band: it enters from the left at -1 and has left at 1.</summary>
    public float Shine { get; set; } = -2;

    /// <summary>Scrolls the sprite within its rectangle, as a fraction of its size, wrapping around.</summary>
    public Vector2 TextureOffset { get; set; }

    private static uint Premultiply(Color color, float alpha) => color.WithAlpha(color.A * alpha).Premultiplied();

    private void Draw(WidgetDrawContext context, Sprite source, Vector2 min, Vector2 max, uint color)
    {
        RemoveMagnifiedMargin(source, ref min, ref max);
        if (TextureOffset == Vector2.Zero)
        {
            bool isBar = IsBar(source);
            if (isBar)
                (min, max) = NineSlice.GetFilledRect(min, max, FillFrom, Fill);
            new NineSlice(source, min, max).Draw(context, FillFrom, isBar ? 1 : Fill, color);
            return;
        }
        var size = max - min;
        var shift = new Vector2(Wrap(TextureOffset.X), Wrap(TextureOffset.Y)) * size;
        for (int x = shift.X > 0 ? -1 : 0; x <= 0; x++)
        for (int y = shift.Y > 0 ? -1 : 0; y <= 0; y++)
        {
            var corner = min + shift + new Vector2(x, y) * size;
            new NineSlice(source, corner, corner + size).DrawClipped(context, min, max, color);
        }
    }

    /// <summary>A sprite that was baked larger has a larger margin, which the object's scale would enlarge again.</summary>
    private void RemoveMagnifiedMargin(Sprite source, ref Vector2 min, ref Vector2 max)
    {
        if (Magnification == 1 || source.Zoom == 1)
            return;
        var surplus = source.Margin * (1 - (max.X - min.X) / source.BodySize.X);
        min += new Vector2(surplus.X, surplus.W);
        max -= new Vector2(surplus.Z, surplus.Y);
    }

    /// <summary>A sliced sprite is resized by the fill instead of cropped, so that a bar's end stays round.</summary>
    private bool IsBar(Sprite source) =>
        FillFrom switch
        {
            FillFrom.Left or FillFrom.Right => source.Border.X * source.Border.Z > 0,
            FillFrom.Bottom or FillFrom.Top => source.Border.Y * source.Border.W > 0,
            _ => false,
        };

    private static float Wrap(float fraction) => fraction - MathF.Floor(fraction);
}
