namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>Draws a figure's parts with their outlines.</summary>
internal static class Inking
{
    public static readonly SKColor Ink = SKColor.Parse("#2c2138");

    /// <param name="shapes">The parts' silhouettes, in canvas space.</param>
    /// <param name="contour">The width of the outline around the whole figure.</param>
    /// <param name="line">The width of the outline where a part covers others.</param>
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

        // draw all contours first, so that they surround the whole figure in every pose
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
