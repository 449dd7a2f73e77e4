/*
 * Turns a character into the images that text drawing tints and stacks. Rasterize gets one path,
 * hinted from the vector font or taken from the system fonts, and passes it to RasterizeFace and,
 * if the style has an outline, to RasterizeBacking. Skia draws the face completely, while the
 * backing is a Skia stroke that GlyphBacking finishes byte by byte. Each image carries its own
 * offset from the pen, as the margins differ.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>
/// Rasterises glyphs in two layers: the face, tinted with the text's colour, and a white backing with outline,
/// extrusion and shadow, tinted with the outline colour. Thread-safe.
/// </summary>
internal sealed class GlyphRasterizer(VectorFont font, SystemFonts systemFonts)
{
    // smaller glyphs have no space for a rim and a highlight
    private const int MinOrnateSize = 40;

    public (BakedImage Face, BakedImage? Backing) Rasterize(int codePoint, TextStyle style, float size, float shift = 0)
    {
        var hinter = new GlyphHinter(codePoint, style.Weight, size, shift);
        using var strokes = font.Has(codePoint)
            ? hinter.CreatePath(font.Outline(codePoint, style.Weight, hinter.IsRounded))
            : systemFonts.Outline(codePoint, style.Weight, size);
        // A glyph without contours, such as a space, has no bounds to size a bitmap by.
        if (strokes.IsEmpty)
            return (BakedImage.Empty, null);

        return (RasterizeFace(strokes, style, size), style.Outline > 0 ? RasterizeBacking(strokes, style, size) : null);
    }

    private static BakedImage RasterizeFace(SKPath strokes, TextStyle style, float size)
    {
        bool isOrnate = size >= MinOrnateSize && (style.Rim.A > 0 || style.Highlight.A > 0);
        // The rim reaches half its stroke plus its downward move beyond the face, 0.017 + 0.009 =
        // 0.026 of the size, so a margin of 0.04 holds it.
        using var bitmap = new GlyphBitmap(strokes, isOrnate ? 0.04f * size : 0, SKColorType.Rgba8888);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (style.Top != style.Bottom || style.Top != style.Middle)
            paint.Shader = SKShader.CreateLinearGradient(
                new SKPoint(0, -VectorFont.CapHeight * size),
                new SKPoint(0, 0),
                [ToSkia(style.Top), ToSkia(style.Middle), ToSkia(style.Bottom)],
                [0, 0.5f, 1],
                SKShaderTileMode.Clamp
            );
        bitmap.Canvas.DrawPath(strokes, paint);
        if (isOrnate)
            DrawEdges(bitmap, strokes, style, size);
        return bitmap.ToImage();
    }

    private static void DrawEdges(GlyphBitmap bitmap, SKPath strokes, TextStyle style, float size)
    {
        // merge overlapping contours, or their inner edges would show
        using var shape = strokes.Simplify() ?? strokes;
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 0.03f * size;
        paint.Color = ToSkia(style.Highlight);
        // SrcATop paints only where the face already is, so the outer half of the stroke
        // disappears. The face must therefore be drawn first.
        paint.BlendMode = SKBlendMode.SrcATop;
        bitmap.Canvas.DrawPath(shape, paint);

        // the rim lies behind the face and shows a little all around it, mostly below
        paint.StrokeWidth = 0.034f * size;
        paint.Color = ToSkia(style.Rim);
        paint.BlendMode = SKBlendMode.DstOver;
        // At size 100 the rim shows 1.7 + 0.9 = 2.6 pixels below the face but 0.8 above it. The
        // move is not undone, so anything drawn later would be displaced too.
        bitmap.Canvas.Translate(0, 0.009f * size);
        bitmap.FillAndStroke(shape, paint);
    }

    private static BakedImage RasterizeBacking(SKPath strokes, TextStyle style, float size)
    {
        int extrusion = ToWholePixels(style.Extrusion),
            shadow = style.ShadowAlpha > 0 ? ToWholePixels(style.ShadowOffset) : 0;
        using var bitmap = new GlyphBitmap(
            strokes,
            style.Outline * size + Math.Max(extrusion, shadow),
            SKColorType.Alpha8
        );
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        paint.StrokeJoin = SKStrokeJoin.Round;
        // stroking is enough: the interior is filled below
        paint.Style = SKPaintStyle.Stroke;
        // Half of a stroke lies inside the path, so the width is doubled to get the full outline
        // outside.
        paint.StrokeWidth = 2 * style.Outline * size;
        bitmap.Canvas.DrawPath(strokes, paint);

        var layer = new GlyphBacking(bitmap.Width, bitmap.Height, bitmap.Coverage());
        layer.Extrude(extrusion);
        layer.FillGaps(ToWholePixels(0.03f));
        // The shape already reaches down by the extrusion, so only the difference is passed:
        // extrusion 3 and shadow 5 give an offset of 2. AddShadow does nothing for zero or less.
        layer.AddShadow(shadow - extrusion, style.ShadowAlpha);
        return new BakedImage(bitmap.Width, bitmap.Height, layer.ToPixels(), bitmap.Offset);

        int ToWholePixels(float length) => (int)MathF.Round(length * size);
    }

    /// <summary>
    /// Expects channels from 0 to 1. The cast cuts off fractions, so 0.5 becomes 127.
    /// </summary>
    private static SKColor ToSkia(Color color) =>
        new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255));
}
