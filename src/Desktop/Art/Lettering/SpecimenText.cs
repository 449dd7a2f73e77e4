/*
 * Lays out a line of text, rasterises its glyphs and draws them with the pen on the baseline.
 * Write takes pen positions from LayOut, splits off a fraction for the rasteriser and draws at the
 * rest. Backings go down before faces, so that a glyph's outline cannot cover its neighbour's
 * face.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Lettering;
using SkiaSharp;

/// <summary>Draws lines of text as the game does: first all backings, then all faces.</summary>
internal sealed class SpecimenText(SKCanvas canvas, VectorFont font, SystemFonts systemFonts)
{
    private readonly GlyphRasterizer rasterizer = new(font, systemFonts);

    public void WriteCentered(string text, TextStyle style, float size, float x, float y, SKColor? color = null) =>
        Write(text, style, size, x - LayOut(text, style, size).Width / 2, y, color);

    public void Write(string text, TextStyle style, float size, float x, float y, SKColor? color = null)
    {
        // The list is needed because the glyphs are walked twice, and a lazy query would rasterise
        // them again.
        var glyphs = LayOut(text, style, size)
            .Glyphs.Select(glyph =>
                (
                    Layers: rasterizer.Rasterize(glyph.CodePoint, style, size, Shift(x + glyph.X)),
                    X: x + glyph.X - Shift(x + glyph.X)
                )
            )
            .ToList();
        foreach (var (layers, pen) in glyphs)
            if (layers.Backing is { } backing)
                Draw(backing, pen, y, SKColor.Parse("#1a2140"));
        foreach (var (layers, pen) in glyphs)
            Draw(layers.Face, pen, y, color ?? SKColors.White);

        // Rounds to quarter pixels and keeps the fraction: 10.3 gives 41 & 3 = 1, so 0.25, and the
        // pen becomes 10.05, which Draw rounds to 10.
        float Shift(float position) => size < 32 ? ((int)MathF.Round(position * 4) & 3) / 4f : 0;
    }

    private (List<(int CodePoint, float X)> Glyphs, float Width) LayOut(string text, TextStyle style, float size)
    {
        var glyphs = new List<(int, float)>();
        float x = 0;
        for (int i = 0; i < text.Length; i++)
        {
            // A missing neighbour at either end of the text is passed as 0.
            int before = i > 0 ? text[i - 1] : 0,
                after = i + 1 < text.Length ? text[i + 1] : 0;
            int glyph = VectorFont.ContextualForm(before, text[i], after);
            x += font.Kerning(before, glyph, style.Weight) * size;
            glyphs.Add((glyph, x));
            x += (font.Advance(glyph, style.Weight) + style.Spacing) * size;
        }

        // Spacing belongs between glyphs, so the one after the last is taken off; otherwise
        // centred text would sit off centre.
        return (glyphs, x - style.Spacing * size);
    }

    private void Draw(BakedImage image, float x, float y, SKColor tint)
    {
        using var bitmap = new SKBitmap(
            new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        image.Pixels.CopyTo(bitmap.GetPixelSpan());
        // Modulate multiplies each channel by the tint, so white takes its colour and darker
        // pixels a darker shade.
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate) };
        canvas.DrawBitmap(
            bitmap,
            MathF.Round(x) + image.Offset.X,
            MathF.Round(y) + image.Offset.Y,
            SKSamplingOptions.Default,
            paint
        );
    }
}
