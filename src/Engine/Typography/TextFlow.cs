/*
 * Turns a string into glyphs, splits them into lines and gives the glyphs of each line their
 * positions. Read fills the glyph list and computes advances in ems, so Break can run again at
 * another width without a new Read; TextBody relies on this while it searches for a font size that
 * fits. Break stores lines as index ranges into the glyph list, and Place uses the ranges of the
 * last Break, so the order must be Read, Break, Place.
 */
namespace Marchwyn.Engine.Typography;

using System.Numerics;
using System.Runtime.InteropServices;
using Marchwyn.Engine.Lettering;

/// <summary>Breaks glyphs into lines and positions them in a rectangle.</summary>
internal sealed class TextFlow
{
    /// <summary>The allowed rounding error in ems, so that a text always fits its own measured width.</summary>
    private const float Slack = 1e-3f;

    private readonly List<TextLetter> letters = [];
    private readonly List<Line> lines = [];

    /// <summary>
    /// Start is inclusive and End exclusive, both indices into the glyph list; Width and Size are
    /// in ems. EndsParagraph is set before a newline and at the end of the text.
    /// </summary>
    private readonly record struct Line(int Start, int End, float Width, float Size, bool EndsParagraph);

    /// <summary>
    /// A view of the list's own storage, so writes through it change the glyphs. Take it again
    /// after the list was refilled.
    /// </summary>
    public Span<TextLetter> Letters => CollectionsMarshal.AsSpan(letters);

    /// <summary>A word was longer than a line.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>The line height multiplier.</summary>
    public float Spacing { get; set; } = 1;

    public void Read(string text, bool readsTags, LetterStyle style, float fontSize, Alphabet alphabet)
    {
        letters.Clear();
        new LetterReader(style, fontSize).Read(text, readsTags, letters);
        var all = Letters;
        for (int i = 0; i < all.Length; i++)
        {
            ref var letter = ref all[i];
            int before = i > 0 ? all[i - 1].Letter : 0,
                after = i + 1 < all.Length ? all[i + 1].Letter : 0;
            letter.Shape = Alphabet.InContext(before, letter.Letter, after);
            var weight = letter.Style.Weight;
            // The advance uses the drawn shape, but kerning looks up the plain letters. A share of
            // 0.5, an advance of 0.6, a spacing of 0.1 and no kerning give 0.5 × 0.7 = 0.35.
            letter.Step =
                letter.Letter == '\n'
                    ? 0
                    : letter.Share
                        * (
                            alphabet.Advance(letter.Shape, weight)
                            + letter.Style.Spacing
                            + (after is 0 or '\n' ? 0 : alphabet.Kerning(letter.Letter, after, weight))
                        );
        }
    }

    /// <summary>Breaks the text into lines at this width and returns its size, both in ems.</summary>
    public Vector2 Break(float width)
    {
        lines.Clear();
        HasBrokenWord = false;
        var all = Letters;
        int start = 0,
            chance = 0;
        float used = 0;
        for (int i = 0; i < all.Length; i++)
        {
            int letter = all[i].Letter;
            if (letter == '\n')
            {
                End(start, i, true);
                start = chance = i + 1;
                used = 0;
                continue;
            }
            // Spaces may hang over the end of a line. The last condition keeps at least one glyph
            // on a wrapped line; without it, a glyph wider than the line would loop forever.
            if (letter != ' ' && used + all[i].Step > width + Slack && i > start)
            {
                // a word that is longer than a line is broken where the line ends
                int next = chance > start ? chance : i;
                HasBrokenWord |= next != chance;
                End(start, next, false);
                start = chance = next;
                used = 0;
                // Goes back so that the carried-over glyphs are measured on the new line. With
                // steps of 1 and a width of 7, "abcd efg" overflows at g, index 7; chance is 5, so
                // the line is 0..5 and the loop resumes at e.
                i = next - 1;
                continue;
            }
            used += all[i].Step;
            if (letter is ' ' or '-' or '–' or '/' or (>= 0x2E80 and < 0xD800))
                chance = i + 1;
        }
        End(start, all.Length, true);
        return Measure();
    }

    /// <summary>Positions the glyphs in a rectangle, using the last line breaks.</summary>
    public void Place(Vector2 min, Vector2 max, float fontSize, TextAlign align)
    {
        // The value is row × 4 + column, with columns left, centre, right, justified and rows top,
        // middle, bottom. For example, 6 is column 2 and row 1: right-aligned in the middle.
        int column = (int)align % 4,
            row = (int)align / 4;
        // Negative if the text is taller than the rectangle; the middle row then overflows equally
        // at both ends.
        float spare = max.Y - min.Y - Measure().Y * fontSize;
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
            float height = line.Size * Alphabet.LineHeight * Spacing * fontSize;
            // centre capitals vertically in their line
            float baseline = top - (height + line.Size * Alphabet.CapHeight * fontSize) / 2;
            float room = max.X - min.X - line.Width * fontSize;
            float pen =
                min.X
                + (
                    column == 1 ? room / 2
                    : column == 2 ? room
                    : 0
                );
            Place(i, new Vector2(pen, baseline), fontSize, column == 3 && !line.EndsParagraph ? room : 0);
            top -= height;
        }
    }

    private void Place(int number, Vector2 pen, float fontSize, float stretch)
    {
        var all = Letters[lines[number].Start..lines[number].End];
        int spaces = 0;
        // Trailing spaces aren't counted, so the last visible glyph of a justified line reaches
        // the right edge. A stretch of 30 over 3 spaces widens each by 10.
        foreach (ref readonly var letter in WithoutEnd(all))
            if (letter.Letter == ' ')
                spaces++;
        foreach (ref var letter in all)
        {
            letter.Line = number;
            letter.Size = letter.Share * fontSize;
            letter.Advance = letter.Step * fontSize;
            letter.Pen = pen;
            letter.Across = Vector2.UnitX;
            letter.Up = Vector2.UnitY;
            pen.X += letter.Advance + (letter.Letter == ' ' && spaces > 0 ? stretch / spaces : 0);
        }
    }

    /// <summary>Trailing spaces don't count towards a line's width.</summary>
    private static Span<TextLetter> WithoutEnd(Span<TextLetter> line)
    {
        int end = line.Length;
        while (end > 0 && line[end - 1].Letter == ' ')
            end--;
        return line[..end];
    }

    private void End(int start, int end, bool endsParagraph)
    {
        var all = Letters[start..end];
        // An empty line gets size 1, so a blank line keeps the normal height; otherwise the
        // largest share decides.
        float width = 0,
            size = all.Length > 0 ? 0 : 1;
        foreach (ref readonly var letter in WithoutEnd(all))
            width += letter.Step;
        foreach (ref readonly var letter in all)
            size = Math.Max(size, letter.Share);
        lines.Add(new Line(start, end, width, size, endsParagraph));
    }

    private Vector2 Measure()
    {
        var room = Vector2.Zero;
        foreach (var line in lines)
        {
            room.X = Math.Max(room.X, line.Width);
            room.Y += line.Size * Alphabet.LineHeight * Spacing;
        }
        return room;
    }
}
