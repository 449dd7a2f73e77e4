namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>
/// A glyph's contours, in ems, y up, with the origin at the pen on the baseline. Contours may overlap; filled areas run
/// clockwise and holes counter-clockwise, so use the non-zero winding rule.
/// </summary>
public sealed record GlyphOutline(IReadOnlyList<GlyphPath> Contours, Vector2 Min, Vector2 Max)
{
    public static GlyphOutline Empty { get; } = new([], Vector2.Zero, Vector2.Zero);

    internal static GlyphOutline FromContours(IReadOnlyList<GlyphPath> contours)
    {
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var contour in contours)
            for (int i = 0; i < contour.Segments.Count; i++)
            for (int k = 1; k <= 8; k++)
            {
                var point = contour.Segments[i].At(contour.StartOf(i), k / 8f);
                min = Vector2.Min(min, point);
                max = Vector2.Max(max, point);
            }

        return contours.Count == 0 ? Empty : new GlyphOutline(contours, min, max);
    }

    internal GlyphOutline Transformed(float scale, Vector2 shift) =>
        new(
            [.. Contours.Select(contour => contour.Transformed(scale, shift))],
            Min * scale + shift,
            Max * scale + shift
        );
}
