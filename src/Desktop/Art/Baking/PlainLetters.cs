/*
 * Turns a letter's vector outline into white bitmaps: the face, and for styles with an outline a
 * thickened copy with its drop. PathOf builds the shape once for both, and the private Paint draws
 * each on an equal canvas from the same pen position, so the two layers line up after trimming.
 */
namespace Marchwyn.Desktop;

using System.Numerics;
using Marchwyn.Engine;
using SkiaSharp;

/// <summary>Paints letters in one colour each: the face, and outline with drop below it.</summary>
internal sealed class PlainLetters(Alphabet alphabet)
{
    public (BakedPicture Face, BakedPicture? Back) Paint(LetterPicture letter)
    {
        var style = letter.Style;
        using var shape = PathOf(alphabet.Outline(letter.Letter, style.Weight, letter.Pixels >= 44), letter.Pixels);
        var face = Paint(letter.Pixels, canvas => canvas.DrawPath(shape, Fill(0)));
        if (style.Outline <= 0)
            return (face, null);
        var back = Paint(letter.Pixels, canvas =>
        {
            // A stroke is centred on the path, so only half of it shows outside: an outline of
            // 0.05 at 40 pixels needs a stroke of 4 to add 2.
            using var ink = Fill(2 * style.Outline * letter.Pixels);
            canvas.DrawPath(shape, ink);
            canvas.Translate(0, style.Drop * letter.Pixels);
            canvas.DrawPath(shape, ink);
        });
        return (face, back);
    }

    private static SKPaint Fill(float stroke) => new()
    {
        Color = SKColors.White, IsAntialias = true, StrokeWidth = stroke, StrokeJoin = SKStrokeJoin.Round,
        Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
    };

    private static BakedPicture Paint(int pixels, Action<SKCanvas> draw)
    {
        // The pen leaves room for overhang, outline and drop: one letter size to the left and
        // below, two above, three to the right.
        var pen = new Vector2(pixels, 2 * pixels);
        using var whole = new SKBitmap(new SKImageInfo(4 * pixels, 3 * pixels, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(whole);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(pen.X, pen.Y);
        draw(canvas);
        canvas.Flush();
        return BakedPicture.Trim(whole, pen);
    }

    private static SKPath PathOf(LetterOutline outline, float size)
    {
        using var path = new SKPathBuilder { FillType = SKPathFillType.Winding };
        foreach (var edge in outline.Edges)
        {
            // Outlines have y pointing up, the canvas down, hence the minus signs.
            path.MoveTo(edge.Start.X * size, -edge.Start.Y * size);
            foreach (var step in edge.Steps)
                path.CubicTo(step.Control1.X * size, -step.Control1.Y * size, step.Control2.X * size, -step.Control2.Y * size,
                    step.End.X * size, -step.End.Y * size);
            path.Close();
        }
        return path.Detach();
    }
}
