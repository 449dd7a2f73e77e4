/*
 * Gives the painter a transparent canvas cut to one letter and hands the result back as tightly
 * packed bytes. The constructor fixes size and Corner from the shape and margin; drawing then uses
 * coordinates relative to the pen, not to the bitmap. Coverage suits Alpha8 and Finish a format of
 * four bytes a pixel, and both must be called before Dispose.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using SkiaSharp;

/// <summary>A bitmap just large enough for a glyph and its effects, with the canvas origin at the pen.</summary>
internal sealed class LetterPaper : IDisposable
{
    private readonly SKBitmap bitmap;

    public LetterPaper(SKPath shape, float margin, SKColorType colors)
    {
        var bounds = shape.TightBounds;
        int left = (int)MathF.Floor(bounds.Left - margin),
            top = (int)MathF.Floor(bounds.Top - margin);
        int right = (int)MathF.Ceiling(bounds.Right + margin),
            bottom = (int)MathF.Ceiling(bounds.Bottom + margin);
        bitmap = new SKBitmap(new SKImageInfo(right - left, bottom - top, colors, SKAlphaType.Premul));
        Corner = new Vector2(left, top);
        Canvas = new SKCanvas(bitmap);
        Canvas.Clear(SKColors.Transparent);
        Canvas.Translate(-left, -top);
    }

    public SKCanvas Canvas { get; }
    public Vector2 Corner { get; }
    public int Width => bitmap.Width;
    public int Height => bitmap.Height;

    /// <summary>
    /// The stroke adds half its width around the filled shape. The paint's own style is overwritten
    /// and left at Fill.
    /// </summary>
    public void DrawAround(SKPath shape, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Fill;
        Canvas.DrawPath(shape, paint);
        paint.Style = SKPaintStyle.Stroke;
        Canvas.DrawPath(shape, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>The alpha of each pixel, row by row.</summary>
    public byte[] Coverage() => Rows(1);

    public BakedPicture Finish() => new(Width, Height, Rows(4), Corner);

    public void Dispose()
    {
        Canvas.Dispose();
        bitmap.Dispose();
    }

    private byte[] Rows(int bytesOfAPixel)
    {
        Canvas.Flush();
        var pixels = bitmap.GetPixelSpan();
        int length = Width * bytesOfAPixel;
        byte[] rows = new byte[length * Height];
        // Bitmap rows may be padded, so the source advances by RowBytes and the target by length.
        for (int y = 0; y < Height; y++)
            pixels.Slice(y * bitmap.RowBytes, length).CopyTo(rows.AsSpan(y * length));
        return rows;
    }
}
