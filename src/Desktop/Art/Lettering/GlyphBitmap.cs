/*
 * Holds the pixels of one glyph layer from drawing to the finished bytes. The constructor sizes
 * the bitmap from the path's bounds plus a margin and moves the canvas, so that callers draw in
 * pen coordinates. Afterwards Coverage or ToImage copies the pixels out, and Offset tells where
 * the top left corner lies relative to the pen.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using SkiaSharp;

/// <summary>A bitmap just large enough for a glyph and its effects, with the canvas origin at the pen.</summary>
internal sealed class GlyphBitmap : IDisposable
{
    private readonly SKBitmap bitmap;

    public GlyphBitmap(SKPath shape, float margin, SKColorType colorType)
    {
        var bounds = shape.TightBounds;
        // Rounds outwards, so that the margin is not cut short: a left bound of 1.3 with margin 2
        // gives floor(−0.7) = −1.
        int left = (int)MathF.Floor(bounds.Left - margin),
            top = (int)MathF.Floor(bounds.Top - margin);
        int right = (int)MathF.Ceiling(bounds.Right + margin),
            bottom = (int)MathF.Ceiling(bounds.Bottom + margin);
        bitmap = new SKBitmap(new SKImageInfo(right - left, bottom - top, colorType, SKAlphaType.Premul));
        Offset = new Vector2(left, top);
        Canvas = new SKCanvas(bitmap);
        Canvas.Clear(SKColors.Transparent);
        Canvas.Translate(-left, -top);
    }

    public SKCanvas Canvas { get; }
    public Vector2 Offset { get; }
    public int Width => bitmap.Width;
    public int Height => bitmap.Height;

    public void FillAndStroke(SKPath shape, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Fill;
        Canvas.DrawPath(shape, paint);
        paint.Style = SKPaintStyle.Stroke;
        Canvas.DrawPath(shape, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>The alpha of each pixel, row by row.</summary>
    public byte[] Coverage() => CopyPixels(1);

    public BakedImage ToImage() => new(Width, Height, CopyPixels(4), Offset);

    public void Dispose()
    {
        Canvas.Dispose();
        bitmap.Dispose();
    }

    /// <summary>
    /// The bytes per pixel must match the colour type: 1 for Alpha8, 4 for Rgba8888. Rows are
    /// copied singly because RowBytes may be larger than the pixels need.
    /// </summary>
    private byte[] CopyPixels(int bytesPerPixel)
    {
        Canvas.Flush();
        var pixels = bitmap.GetPixelSpan();
        int length = Width * bytesPerPixel;
        byte[] rows = new byte[length * Height];
        for (int y = 0; y < Height; y++)
            pixels.Slice(y * bitmap.RowBytes, length).CopyTo(rows.AsSpan(y * length));
        return rows;
    }
}
