/*
 * Converts a glyph outline from font units to a Skia path in pixels. The constructor pairs heights
 * in the font with pixel heights, and CreatePath sends the points through Snap, which interpolates
 * y between those pairs. IsRounded is known before any path is made, because the caller needs it
 * to fetch the outline that it then passes to CreatePath.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using SkiaSharp;

/// <summary>
/// Hints outlines vertically: the baseline and top snap to whole pixels, and at small sizes horizontal strokes do too.
/// Widths are unchanged, so that the layout holds.
/// </summary>
internal sealed class GlyphHinter
{
    private const int MinRoundedCapHeight = 32;

    private readonly float size;
    private readonly float shift;
    /// <summary>
    /// From must rise strictly along the array, or SnapY would pick a wrong segment or divide by
    /// zero.
    /// </summary>
    private readonly (float From, float To)[] lines;

    public GlyphHinter(int codePoint, FontWeight weight, float size, float shift)
    {
        this.size = size;
        this.shift = shift;
        bool isLowercase = char.IsLower((char)codePoint);
        float top = isLowercase ? VectorFont.XHeight : VectorFont.CapHeight;
        float pixels = ToWholePixels(top);
        IsRounded = VectorFont.CapHeight * size >= MinRoundedCapHeight;
        if (IsRounded)
        {
            lines = [(0, 0), (top, pixels)];
            return;
        }

        // round letters overshoot the guide lines, which would only blur their edges at this size
        const float Overshoot = 0.013f;
        float bar = VectorFont.BarThickness(weight),
            barPixels = ToWholePixels(bar);
        // A bar of 0.08 at size 20, for example, takes round(1.6) = 2 whole pixels at the baseline
        // and again below the top. The last pair continues at exactly size pixels per unit, which
        // keeps accents undistorted.
        lines =
        [
            (VectorFont.Descender, -ToWholePixels(-VectorFont.Descender)),
            (-Overshoot, 0),
            (0, 0),
            (bar, barPixels),
            (top - bar, pixels - barPixels),
            (top, pixels),
            (top + Overshoot, pixels),
            .. isLowercase
                ? [(VectorFont.Ascender, ToWholePixels(VectorFont.Ascender))]
                : Array.Empty<(float, float)>(),
            // accents above keep their shape
            (
                2,
                (isLowercase ? ToWholePixels(VectorFont.Ascender) : pixels)
                    + (2 - (isLowercase ? VectorFont.Ascender : top + Overshoot)) * size
            ),
        ];
    }

    public bool IsRounded { get; }

    public SKPath CreatePath(GlyphOutline outline)
    {
        using var path = new SKPathBuilder { FillType = SKPathFillType.Winding };
        foreach (var contour in outline.Contours)
        {
            path.MoveTo(Snap(contour.Start));
            foreach (var segment in contour.Segments)
            {
                if (segment.IsCurve)
                    path.CubicTo(Snap(segment.Control1), Snap(segment.Control2), Snap(segment.End));
                else
                    path.LineTo(Snap(segment.End));
            }

            path.Close();
        }

        return path.Detach();
    }

    /// <summary>
    /// Font heights grow upwards and Skia's downwards, hence the minus. The shift moves x by a
    /// fraction of a pixel.
    /// </summary>
    private SKPoint Snap(Vector2 point) => new(point.X * size + shift, -SnapY(point.Y));

    private float SnapY(float y)
    {
        // Heights beyond the ends extend the nearest segment. With two pairs the loop stops at
        // once, so one scale serves the whole glyph.
        int i = 1;
        while (i < lines.Length - 1 && y > lines[i].From)
            i++;
        var (from, to) = lines[i - 1];
        var (nextFrom, nextTo) = lines[i];
        return to + (y - from) * (nextTo - to) / (nextFrom - from);
    }

    /// <summary>
    /// The minimum of 1 keeps thin strokes from vanishing. It also means that a negative length
    /// must be negated first, as is done for the descender.
    /// </summary>
    private float ToWholePixels(float length) => MathF.Max(1, MathF.Round(length * size));
}
