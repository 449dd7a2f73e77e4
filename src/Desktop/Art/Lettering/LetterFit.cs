/*
 * Scales a letter's outline to pixels and bends its heights so that the guide lines fall on pixel
 * edges. The constructor fills the lines table from the letter's case, the weight and the size,
 * and Fit maps the points through Place and Height. From a cap height of 32 pixels a single scale
 * runs from baseline to top; below that, each stretch between two entries has its own.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using SkiaSharp;

/// <summary>
/// Hints outlines vertically: the baseline and top snap to whole pixels, and at small sizes horizontal strokes do too.
/// Widths are unchanged, so that the layout holds.
/// </summary>
internal sealed class LetterFit
{
    private const int SmallestRounded = 32;

    private readonly float size;
    private readonly float shift;
    private readonly (float From, float To)[] lines;

    public LetterFit(int letter, LetterWeight weight, float size, float shift)
    {
        this.size = size;
        this.shift = shift;
        bool isSmall = char.IsLower((char)letter);
        float top = isSmall ? Alphabet.XHeight : Alphabet.CapHeight;
        float pixels = Whole(top);
        IsRounded = Alphabet.CapHeight * size >= SmallestRounded;
        if (IsRounded)
        {
            lines = [(0, 0), (top, pixels)];
            return;
        }

        // round letters overshoot the guide lines, which would only blur their edges at this size
        const float Overshoot = 0.013f;
        float bar = Alphabet.Bar(weight),
            barPixels = Whole(bar);
        // Entries must rise in From without equal neighbours, because Height searches upwards and
        // divides by the difference. The pairs at −0.013 and 0 share the height 0, which flattens
        // the overshoot between them.
        lines =
        [
            (Alphabet.Descender, -Whole(-Alphabet.Descender)),
            (-Overshoot, 0),
            (0, 0),
            (bar, barPixels),
            (top - bar, pixels - barPixels),
            (top, pixels),
            (top + Overshoot, pixels),
            .. isSmall ? [(Alphabet.Ascender, Whole(Alphabet.Ascender))] : Array.Empty<(float, float)>(),
            // accents above keep their shape
            (
                2,
                (isSmall ? Whole(Alphabet.Ascender) : pixels)
                    + (2 - (isSmall ? Alphabet.Ascender : top + Overshoot)) * size
            ),
        ];
    }

    public bool IsRounded { get; }

    public SKPath Fit(LetterOutline outline)
    {
        using var path = new SKPathBuilder { FillType = SKPathFillType.Winding };
        foreach (var edge in outline.Edges)
        {
            path.MoveTo(Place(edge.Start));
            foreach (var step in edge.Steps)
            {
                if (step.IsCurve)
                    path.CubicTo(Place(step.Control1), Place(step.Control2), Place(step.End));
                else
                    path.LineTo(Place(step.End));
            }

            path.Close();
        }

        return path.Detach();
    }

    /// <summary>
    /// Only y is fitted; x is merely scaled and shifted, and so keeps its proportions.
    /// </summary>
    private SKPoint Place(Vector2 point) => new(point.X * size + shift, -Height(point.Y));

    private float Height(float y)
    {
        // Finds the first entry at or above y, starting at 1 so that there is one before it. The
        // search stops at the last entry, whose segment also serves greater heights.
        int i = 1;
        while (i < lines.Length - 1 && y > lines[i].From)
            i++;
        var (from, to) = lines[i - 1];
        var (nextFrom, nextTo) = lines[i];
        return to + (y - from) * (nextTo - to) / (nextFrom - from);
    }

    /// <summary>
    /// A half goes to the even number, so 2.5 gives 2 and 3.5 gives 4, and the result is at least
    /// 1.
    /// </summary>
    private float Whole(float length) => MathF.Max(1, MathF.Round(length * size));
}
