namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>Draws a figure's parts with their outlines.</summary>
internal static class OutlineDrawer
{
    public static readonly SKColor OutlineColor = SKColor.Parse("#2c2138");

    /// <param name="shapes">The parts' silhouettes, in canvas space.</param>
    /// <param name="contourWidth">The width of the outline around the whole figure.</param>
    /// <param name="lineWidth">The width of the outline where a part covers others.</param>
    public static void Draw(
        SKCanvas canvas,
        IReadOnlyList<(RecordedPart Part, SKMatrix Matrix)> parts,
        IReadOnlyList<SKPath> shapes,
        float contourWidth,
        float lineWidth
    )
    {
        using var contourPaint = CreatePaint(contourWidth);
        using var linePaint = CreatePaint(lineWidth);

        // draw all contours first, so that they surround the whole figure in every pose
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i].Part.Outline != PartOutline.None)
                canvas.DrawPath(shapes[i], contourPaint);
        }

        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i].Part.Outline == PartOutline.Full)
                canvas.DrawPath(shapes[i], linePaint);
            var matrix = parts[i].Matrix;
            canvas.DrawPicture(parts[i].Part.Picture, in matrix);
        }
    }

    private static SKPaint CreatePaint(float width) =>
        new()
        {
            Color = OutlineColor,
            IsAntialias = true,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 2 * width,
            StrokeJoin = SKStrokeJoin.Round,
        };
}
