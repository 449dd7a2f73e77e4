namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>Paints a figure's parts with the ink around them.</summary>
internal static class Inking
{
    public static readonly SKColor Ink = SKColor.Parse("#2c2138");

    /// <param name="shapes">The parts' shapes, where they are on the canvas.</param>
    /// <param name="contour">The width of the ink around the whole figure.</param>
    /// <param name="line">The width of the ink where a part covers others.</param>
    public static void Paint(
        SKCanvas canvas,
        IReadOnlyList<(PaintedPart Part, SKMatrix Matrix)> parts,
        IReadOnlyList<SKPath> shapes,
        float contour,
        float line
    )
    {
        using var contourInk = InkOf(contour);
        using var lineInk = InkOf(line);

        // all contours first: so the ink runs around the figure as a whole, in every pose
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i].Part.Outline != PartOutline.None)
                canvas.DrawPath(shapes[i], contourInk);
        }

        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i].Part.Outline == PartOutline.Full)
                canvas.DrawPath(shapes[i], lineInk);
            var matrix = parts[i].Matrix;
            canvas.DrawPicture(parts[i].Part.Picture, in matrix);
        }
    }

    private static SKPaint InkOf(float width) =>
        new()
        {
            Color = Ink,
            IsAntialias = true,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 2 * width,
            StrokeJoin = SKStrokeJoin.Round,
        };
}
