namespace Marchwyn.Desktop.Art.Lettering;

using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>
/// Paints letters in two layers: the face, which a text tints with its colour, and below it outline, drop and shadow,
/// white, tinted with the colour of the outline. May be used by several threads at once.
/// </summary>
internal sealed class LetterPainter(Alphabet alphabet, PlayerFonts fonts)
{
    // smaller letters have no room for a rim and a gleam
    private const int SmallestOrnate = 40;

    public (BakedPicture Face, BakedPicture? Back) Paint(int letter, LetterStyle style, float size, float shift = 0)
    {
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
        // the edges of strokes that lie inside the letter would show
        using var shape = strokes.Simplify() ?? strokes;
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 0.03f * size;
        paint.Color = Skia(style.Gleam);
        paint.BlendMode = SKBlendMode.SrcATop;
        paper.Canvas.DrawPath(shape, paint);

        // the rim lies behind the face and shows a little all around it, mostly below
        paint.StrokeWidth = 0.034f * size;
        paint.Color = Skia(style.Rim);
        paint.BlendMode = SKBlendMode.DstOver;
        paper.Canvas.Translate(0, 0.009f * size);
        paper.DrawAround(shape, paint);
    }

    private static BakedPicture PaintBack(SKPath strokes, LetterStyle style, float size)
    {
        int drop = Whole(style.Drop),
            shadow = style.ShadowAlpha > 0 ? Whole(style.ShadowDrop) : 0;
        using var paper = new LetterPaper(strokes, style.Outline * size + Math.Max(drop, shadow), SKColorType.Alpha8);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        paint.StrokeJoin = SKStrokeJoin.Round;
        // a line is enough: what it surrounds is filled below
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 2 * style.Outline * size;
        paper.Canvas.DrawPath(strokes, paint);

        var layer = new LetterBack(paper.Width, paper.Height, paper.Coverage());
        layer.Lower(drop);
        layer.Close(Whole(0.03f));
        layer.AddShadow(shadow - drop, style.ShadowAlpha);
        return new BakedPicture(paper.Width, paper.Height, layer.Pixels(), paper.Corner);

        int Whole(float length) => (int)MathF.Round(length * size);
    }

    private static SKColor Skia(Color color) =>
        new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255));
}
