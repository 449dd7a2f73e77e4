/*
 * Splits glyphs into lines that fit a width, then positions them line by line from the top down.
 * Parse comes first: it replaces the glyphs and stores their advances relative to the font size.
 * BreakLines then rebuilds the line list, and PositionGlyphs scales both to a font size. Lines
 * hold indices into the glyph list, so after a Parse they are out of date until BreakLines runs.
 */
namespace Marchwyn.Engine.Typography;

using System.Numerics;
using System.Runtime.InteropServices;
using Marchwyn.Engine.Lettering;

/// <summary>Breaks glyphs into lines and positions them in a rectangle.</summary>
internal sealed class TextLayout
{
    /// <summary>The allowed rounding error in ems, so that a text always fits its own measured width.</summary>
    private const float Tolerance = 1e-3f;

    private readonly List<TextGlyph> glyphs = [];
    private readonly List<Line> lines = [];

    private readonly record struct Line(int Start, int End, float Width, float Size, bool EndsParagraph);

    public Span<TextGlyph> Glyphs => CollectionsMarshal.AsSpan(glyphs);

    /// <summary>A word was longer than a line.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>The line height multiplier.</summary>
    public float Spacing { get; set; } = 1;

    public void Parse(string text, bool parsesTags, TextStyle style, float fontSize, VectorFont font)
    {
        glyphs.Clear();
        new RichTextParser(style, fontSize).Parse(text, parsesTags, glyphs);
        // Taken after the parser has filled the list, because growing a list can replace the
        // storage that a span points to.
        var all = Glyphs;
        for (int i = 0; i < all.Length; i++)
        {
            ref var glyph = ref all[i];
            int before = i > 0 ? all[i - 1].CodePoint : 0,
                after = i + 1 < all.Length ? all[i + 1].CodePoint : 0;
            // Both neighbours are plain code points, or 0 at the ends of the text, so the result
            // doesn't depend on forms chosen earlier in the loop.
            glyph.DisplayCodePoint = VectorFont.ContextualForm(before, glyph.CodePoint, after);
            var weight = glyph.Style.Weight;
            glyph.RelativeAdvance =
                glyph.CodePoint == '\n'
                    ? 0
                    : glyph.RelativeSize
                        * (
                            font.Advance(glyph.DisplayCodePoint, weight)
                            + glyph.Style.Spacing
                            + (after is 0 or '\n' ? 0 : font.Kerning(glyph.CodePoint, after, weight))
                        );
        }
    }

    /// <summary>Breaks the text into lines at this width and returns its size, both in ems.</summary>
    public Vector2 BreakLines(float width)
    {
        lines.Clear();
        HasBrokenWord = false;
        var all = Glyphs;
        // The index after the last glyph that allows a break. While it equals start, the line has
        // no place to break yet.
        int start = 0,
            breakIndex = 0;
        float used = 0;
        for (int i = 0; i < all.Length; i++)
        {
            int codePoint = all[i].CodePoint;
            if (codePoint == '\n')
            {
                // The newline belongs to neither line, so PositionGlyphs doesn't touch it. Two
                // newlines in a row produce an empty line.
                AddLine(start, i, true);
                start = breakIndex = i + 1;
                used = 0;
                continue;
            }
            if (codePoint != ' ' && used + all[i].RelativeAdvance > width + Tolerance && i > start)
            {
                // a word that is longer than a line is broken where the line ends
                int next = breakIndex > start ? breakIndex : i;
                // They differ only if the line had no place to break. With advances of 1 and a
                // width of 3, "abcde" overflows at d: next is 3, breakIndex is 0, and the word is
                // split into "abc" and "de".
                HasBrokenWord |= next != breakIndex;
                AddLine(start, next, false);
                start = breakIndex = next;
                used = 0;
                i = next - 1;
                continue;
            }
            used += all[i].RelativeAdvance;
            // The break comes after the glyph, so a hyphen stays on its line. Code points in the
            // range each allow a break, so splitting between them doesn't count as a broken word.
            if (codePoint is ' ' or '-' or '–' or '/' or (>= 0x2E80 and < 0xD800))
                breakIndex = i + 1;
        }
        // Also runs when no glyphs are left, so an empty text still has one line and a height.
        AddLine(start, all.Length, true);
        return Measure();
    }

    /// <summary>Positions the glyphs in a rectangle, using the last line breaks.</summary>
    public void PositionGlyphs(Vector2 min, Vector2 max, float fontSize, TextAlign align)
    {
        int column = (int)align % 4,
            row = (int)align / 4;
        float spare = max.Y - min.Y - Measure().Y * fontSize;
        // With y up, lines descend from here. In a rectangle 100 high, a text of 60 starts at the
        // upper edge, 20 below it or 40 below it.
        float top =
            max.Y
            - (
                row == 0 ? 0
                : row == 1 ? spare / 2
                : spare
            );
        for (int i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            // The largest glyph sets the height. If it is 40 and capitals are 24 tall, the
            // baseline lies 32 below the top, which leaves 8 above and 8 below them.
            float height = line.Size * VectorFont.LineHeight * Spacing * fontSize;
            // centre capitals vertically in their line
            float baseline = top - (height + line.Size * VectorFont.CapHeight * fontSize) / 2;
            float space = max.X - min.X - line.Width * fontSize;
            float pen =
                min.X
                + (
                    column == 1 ? space / 2
                    : column == 2 ? space
                    : 0
                );
            // The last line of a justified paragraph stays at the left; otherwise a few words
            // would be spread over the whole width.
            PositionGlyphs(i, new Vector2(pen, baseline), fontSize, column == 3 && !line.EndsParagraph ? space : 0);
            top -= height;
        }
    }

    private void PositionGlyphs(int lineIndex, Vector2 pen, float fontSize, float stretch)
    {
        var all = Glyphs[lines[lineIndex].Start..lines[lineIndex].End];
        int spaces = 0;
        foreach (ref readonly var glyph in TrimEnd(all))
            if (glyph.CodePoint == ' ')
                spaces++;
        foreach (ref var glyph in all)
        {
            glyph.Line = lineIndex;
            glyph.Size = glyph.RelativeSize * fontSize;
            glyph.Advance = glyph.RelativeAdvance * fontSize;
            glyph.Pen = pen;
            // Resets the axes, so code that rotates or bends glyphs must do so again after each
            // positioning.
            glyph.Right = Vector2.UnitX;
            glyph.Up = Vector2.UnitY;
            // The stretch moves the pen but isn't part of Advance, so Center stays in the middle
            // of the glyph's own advance. A line without inner spaces isn't stretched, which also
            // avoids dividing by zero.
            pen.X += glyph.Advance + (glyph.CodePoint == ' ' && spaces > 0 ? stretch / spaces : 0);
        }
    }

    /// <summary>Trailing spaces don't count towards a line's width.</summary>
    private static Span<TextGlyph> TrimEnd(Span<TextGlyph> line)
    {
        int end = line.Length;
        while (end > 0 && line[end - 1].CodePoint == ' ')
            end--;
        return line[..end];
    }

    private void AddLine(int start, int end, bool endsParagraph)
    {
        var all = Glyphs[start..end];
        float width = 0,
            size = all.Length > 0 ? 0 : 1;
        foreach (ref readonly var glyph in TrimEnd(all))
            width += glyph.RelativeAdvance;
        foreach (ref readonly var glyph in all)
            size = Math.Max(size, glyph.RelativeSize);
        lines.Add(new Line(start, end, width, size, endsParagraph));
    }

    /// <summary>
    /// The widest line and the sum of the heights, in ems. Lines of widths 4 and 6 and sizes 1 and
    /// 2 give a width of 6 and a height of 3 × LineHeight × Spacing.
    /// </summary>
    private Vector2 Measure()
    {
        var space = Vector2.Zero;
        foreach (var line in lines)
        {
            space.X = Math.Max(space.X, line.Width);
            space.Y += line.Size * VectorFont.LineHeight * Spacing;
        }
        return space;
    }
}
