/*
 * Checks how a text becomes placed letters: line breaks, alignment, tags, shrinking, cutting with
 * an ellipsis, and changes made by a LaidOut handler. Make puts a text on a fresh canvas, and
 * LinesOf turns its glyphs back into a string with a bar between lines. The tests change
 * properties and read Glyphs or FittedSize afterwards, so they also show that every such change
 * leads to a new layout.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Layout;
using Xunit;

/// <summary>
/// Without skeletons each letter is 0.6 of the font size wide, so 100 letters of size 10 are 600 long.
/// </summary>
public class TextTests
{
    private static Text Make(string value, Vector2 space, float size = 10)
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        var text = new SceneObject("text", canvas).Add<Text>();
        (text.Value, text.Size, text.Rect.Size) = (value, size, space);
        return text;
    }

    private static string LinesOf(Text text)
    {
        var lines = new List<string>();
        foreach (var letter in text.Glyphs)
        {
            // Adds lines up to the letter's own, so a line without letters shows up as an empty
            // entry instead of shifting those after it.
            while (lines.Count <= letter.Line)
                lines.Add("");
            lines[letter.Line] += char.ConvertFromUtf32(letter.CodePoint);
        }
        // A space at a break still belongs to a line, so it is trimmed before comparing.
        return string.Join('|', lines.Select(line => line.Trim()));
    }

    /// <summary>
    /// At size 10 a letter takes 6, so a width of 60 holds ten. The 14 letters of "thousandandone"
    /// are split after the tenth, and "done nights" would need 11, so it breaks again. Tags take no
    /// room.
    /// </summary>
    [Theory]
    [InlineData("one two three", 60, "one two|three")]
    [InlineData("one two\nthree four", 200, "one two|three four")]
    [InlineData("a thousandandone nights", 60, "a|thousandan|done|nights")]
    [InlineData("<color=#ff0000>one</color> <b>two three</b>", 60, "one two|three")]
    public void Lines_break_between_words(string value, float width, string expected)
    {
        using var test = new TestWorld();
        Assert.Equal(expected, LinesOf(Make(value, new Vector2(width, 100))));
    }

    /// <summary>
    /// Positions count from the middle of the rectangle: three letters are 18 wide, which gives
    /// -100 to -82 on the left and -9 to 9 in the centre.
    /// </summary>
    [Theory]
    [InlineData(TextAlign.TopLeft, -100, -82)]
    [InlineData(TextAlign.Center, -9, 9)]
    [InlineData(TextAlign.BottomRight, 82, 100)]
    public void Alignment_puts_lines_to_their_side(TextAlign align, float left, float right)
    {
        using var test = new TestWorld();
        var text = Make("abc", new Vector2(200, 100));
        text.Align = align;

        Assert.Equal(left, text.Glyphs[0].Pen.X, 0.01f);
        Assert.Equal(right, text.Glyphs[2].Pen.X + text.Glyphs[2].Advance, 0.01f);
    }

    [Fact]
    public void Tags_colour_and_size_letters_unless_the_text_comes_from_a_stranger()
    {
        using var test = new TestWorld();
        var text = Make("a<color=#ff0000>b<size=20>c</size>d</color>e", new Vector2(500, 100));

        // A letter outside the tag has no colour of its own, which null stands for.
        Assert.Equal(
            [null, Color.Red, Color.Red, Color.Red, null],
            text.Glyphs.ToArray().Select(letter => letter.Color)
        );
        Assert.Equal([10, 10, 20, 10, 10], text.Glyphs.ToArray().Select(letter => letter.Size));
        text.ParsesTags = false;
        // Without parsing, the tags themselves become letters. All 44 take 264 of the 500 units,
        // so no break disturbs the comparison.
        Assert.Equal(text.Value, LinesOf(text));
    }

    [Fact]
    public void A_long_text_shrinks_until_it_fits()
    {
        using var test = new TestWorld();
        var text = Make("seventeen letters", new Vector2(102.1f, 40), size: 30);
        text.Wraps = false;
        text.MinSize = 5;
        // 17 letters of size 10 need 102 of the 102.1 units; size 11 would need 112.2. The shorter
        // text below goes back to the full size.
        Assert.Equal(10, text.FittedSize);
        text.Value = "two";
        Assert.Equal(30, text.FittedSize);

        // there is room for three lines, but a word stays whole
        (text.Value, text.Wraps, text.Rect.Size) = ("interesting", true, new Vector2(66, 100));
        Assert.Equal((10, "interesting"), (text.FittedSize, LinesOf(text)));
        text.MinSize = 12;
        // The whole word would need size 10, which is now too small, so it may be split. At 26
        // four letters would still fit the width (62.4 of 66), so it is the height of three lines
        // that stops at 25.
        Assert.Equal((25, "inte|rest|ing"), (text.FittedSize, LinesOf(text)));
    }

    /// <summary>
    /// Twelve letters need 57.6 at size 8 but 72 at size 10, where only ten fit: nine and the
    /// ellipsis. The unparsed tag in the last case is cut like other letters.
    /// </summary>
    [Theory]
    [InlineData("twelve chars", 60, 8, "twelve chars")]
    [InlineData("twelve chars", 60, 10, "twelve ch…")]
    [InlineData("<b>Thor</b>", 30, 10, "<b>T…")]
    public void A_name_that_is_too_long_at_its_smallest_size_is_cut(string name, float width, int minSize, string shown)
    {
        using var world = new TestWorld();
        var text = Make(name, new Vector2(width, 20), size: 12);
        (text.MinSize, text.Wraps, text.ParsesTags, text.Shortens) = (minSize, false, false, true);

        Assert.Equal(shown, LinesOf(text));
        // Cutting affects only the glyphs and not the value, so more room brings the whole name
        // back.
        text.Rect.Size = new Vector2(500, 20);
        Assert.Equal(name, LinesOf(text));
    }

    [Fact]
    public void A_name_that_was_cut_stays_when_its_column_is_laid_out_again()
    {
        using var world = new TestWorld();
        var name = Make("twelve chars", Vector2.Zero);
        (name.Wraps, name.Shortens, name.Rect.FitsWidth) = (false, true, true);
        var column = new SceneObject("column", name.Object.Parent);
        column.Rect.Size = new Vector2(60, 100);
        column.Add<Column>();
        name.Object.SetParent(column);
        var below = new SceneObject("below", column).Rect;
        Assert.Equal("twelve ch…", LinesOf(name));

        // Resizing a neighbour makes the column lay out its children again. The name must neither
        // be measured by its cut form and lose more letters, nor shrink.
        below.Size = new Vector2(10, 20);

        Assert.Equal("twelve ch…", LinesOf(name));
        Assert.All(name.Glyphs.ToArray(), static letter => Assert.Equal(10, letter.Size));
    }

    [Fact]
    public void Code_can_bend_letters_and_is_told_when_to_do_it_again()
    {
        using var test = new TestWorld();
        var text = Make("abc", new Vector2(200, 100));
        var flat = text.Glyphs[1].Center;
        text.LaidOut += static placed =>
        {
            // The reference lets the handler change the glyphs in place; a plain loop variable
            // would only be a copy. Each letter is raised by 100 and turned a quarter, so its
            // right points up.
            foreach (ref var letter in placed.Glyphs)
                letter.PlaceOnBaseline(letter.Center + new Vector2(0, 100), Vector2.UnitY, -Vector2.UnitX);
        };

        text.Value = "xyz";

        // Letters are equally wide, so "xyz" lies where "abc" lay. A handler run twice on the same
        // layout would raise it by 200.
        Assert.True(Vector2.Distance(flat + new Vector2(0, 100), text.Glyphs[1].Center) < 0.01f);
        Assert.Equal(Vector2.UnitY, text.Glyphs[1].Right);
    }
}
