/*
 * Makes the face and the back of a letter from one shared path. Paint has LetterFit fit the
 * alphabet's outline, or takes one from the player fonts if the alphabet lacks the letter, then
 * runs PaintFace and, for styles with an outline, PaintBack. Each of the two draws on a
 * LetterPaper of its own, with a margin for its effects, and returns a picture that includes the
 * paper's corner.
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
internal sealed class LetterPainter(Alphabet alphabet, PlayerFonts fonts)
{
    // smaller glyphs have no space for a rim and a highlight
    private const int SmallestOrnate = 40;

    public (BakedPicture Face, BakedPicture? Back) Paint(int letter, LetterStyle style, float size, float shift = 0)
    {
        // The fit is made first, because its IsRounded is needed to fetch the outline.
        var fit = new LetterFit(letter, style.Weight, size, shift);
        using var strokes = alphabet.Has(letter)
            ? fit.Fit(alphabet.Outline(letter, style.Weight, fit.IsRounded))
            : fonts.Outline(letter, style.Weight, size);
        if (strokes.IsEmpty)
            return (BakedPicture.Nothing, null);

        return (PaintFace(strokes, style, size), style.Outline > 0 ? PaintBack(strokes, style, size) : null);
    }

    private static BakedPicture PaintFace(SKPath strokes, LetterStyle style, float size)
    {
        bool isOrnate = size >= SmallestOrnate && (style.Rim.A > 0 || style.Gleam.A > 0);
        using var paper = new LetterPaper(strokes, isOrnate ? 0.04f * size : 0, SKColorType.Rgba8888);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        // The gradient runs from cap height down to the baseline with the middle colour halfway,
        // and Clamp continues the end colours beyond both. With three equal colours the face stays
        // white.
        if (style.Top != style.Bottom || style.Top != style.Middle)
            paint.Shader = SKShader.CreateLinearGradient(
                new SKPoint(0, -Alphabet.CapHeight * size),
                new SKPoint(0, 0),
                [Skia(style.Top), Skia(style.Middle), Skia(style.Bottom)],
                [0, 0.5f, 1],
                SKShaderTileMode.Clamp
            );
        paper.Canvas.DrawPath(strokes, paint);
        if (isOrnate)
            PaintEdges(paper, strokes, style, size);
        return paper.Finish();
    }

    private static void PaintEdges(LetterPaper paper, SKPath strokes, LetterStyle style, float size)
    {
        // merge overlapping contours, or their inner edges would show
        using var shape = strokes.Simplify() ?? strokes;
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 0.03f * size;
        paint.Color = Skia(style.Gleam);
        // Keeps the inner 0.015 of the 0.03 stroke, since SrcATop leaves transparent pixels alone.
        paint.BlendMode = SKBlendMode.SrcATop;
        paper.Canvas.DrawPath(shape, paint);

        // the rim lies behind the face and shows a little all around it, mostly below
        paint.StrokeWidth = 0.034f * size;
        paint.Color = Skia(style.Rim);
        // DstOver draws beneath existing pixels, so the rim can come last and still lie behind the
        // face.
        paint.BlendMode = SKBlendMode.DstOver;
        paper.Canvas.Translate(0, 0.009f * size);
        paper.DrawAround(shape, paint);
    }

    private static BakedPicture PaintBack(SKPath strokes, LetterStyle style, float size)
    {
        int drop = Whole(style.Drop),
            shadow = style.ShadowAlpha > 0 ? Whole(style.ShadowDrop) : 0;
        // Drop and shadow overlap instead of adding up, so the larger one is enough for the
        // margin.
        using var paper = new LetterPaper(strokes, style.Outline * size + Math.Max(drop, shadow), SKColorType.Alpha8);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        paint.StrokeJoin = SKStrokeJoin.Round;
        // stroking is enough: the interior is filled below
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 2 * style.Outline * size;
        paper.Canvas.DrawPath(strokes, paint);

        var layer = new LetterBack(paper.Width, paper.Height, paper.Coverage());
        layer.Lower(drop);
        layer.Close(Whole(0.03f));
        // At size 50, a drop of 0.04 and a shadow of 0.1 are 2 and 5 pixels, so the lowered shape
        // needs a shadow offset of 3.
        layer.AddShadow(shadow - drop, style.ShadowAlpha);
        return new BakedPicture(paper.Width, paper.Height, layer.Pixels(), paper.Corner);

        int Whole(float length) => (int)MathF.Round(length * size);
    }

    private static SKColor Skia(Color color) =>
        new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255));
}
