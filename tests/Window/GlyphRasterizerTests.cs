/*
 * Compares rasterised letters with the font's own outlines and inspects their pixels. Rasterize
 * returns a face and a back, each a picture with four bytes per pixel, row by row, and an offset
 * that places it relative to the letter's origin. The font and the rasterizer are loaded once and
 * shared by the tests.
 */
namespace Marchwyn.Tests.Window;

using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Lettering;
using Xunit;

public sealed class GlyphRasterizerTests
{
    private static readonly VectorFont Font = VectorFont.Load(ContentLocator.Find());
    private static readonly GlyphRasterizer Rasterizer = new(Font, new SystemFonts());

    [Theory]
    [InlineData(16)]
    [InlineData(20)]
    [InlineData(23)]
    [InlineData(31)]
    [InlineData(56)]
    [InlineData(104)]
    public void Letters_are_painted_where_the_layout_measures_them(int size)
    {
        foreach (int letter in Font.CodePoints)
        {
            // The outline must be of the same kind as the one painted: of the sizes above, 56 and
            // 104 are rounded, 16 to 31 are not.
            var outline = Font.Outline(letter, FontWeight.Heavy, isRounded: size > 43);

            var (face, _) = Rasterizer.Rasterize(letter, TextStyle.Title, size);

            // Outlines are measured in parts of the font size. An edge at 0.1 lies at 2 pixels for
            // size 20, so the picture may begin between 0.99 and 2.5.
            Assert.InRange(face.Offset.X, outline.Min.X * size - 1.01f, outline.Min.X * size + 0.5f);
            Assert.InRange(face.Offset.X + face.Width, outline.Max.X * size - 0.5f, outline.Max.X * size + 1.01f);
        }
    }

    [Theory]
    [InlineData('E')]
    [InlineData('z')]
    [InlineData('2')]
    public void Level_edges_of_small_letters_fill_whole_pixels(int letter)
    {
        for (int size = 14; size < 40; size++)
        {
            var (face, _) = Rasterizer.Rasterize(letter, TextStyle.Plain, size);

            // The offset is negative above the line. With -12, row 11 is the last one above the
            // baseline and row 12 the first below it, which exists only if the picture is higher
            // than 12.
            int baseline = -(int)face.Offset.Y;
            Assert.True(Strongest(face, baseline - 1) > 240, $"the lowest row is blurred at {size} pixels");
            Assert.True(
                baseline == face.Height || Strongest(face, baseline) < 40,
                $"it hangs below its line at {size} pixels"
            );
        }
    }

    [Fact]
    public void Outlines_have_no_holes_for_the_ground_to_shine_through()
    {
        foreach (char letter in "ADOPQRabdegopq04689")
        {
            var (_, back) = Rasterizer.Rasterize(letter, TextStyle.Heading, 90);

            // from the first to the last solid pixel of a row that crosses the counter, everything is solid
            var row = Enumerable
                .Range(0, back!.Width)
                .Select(x => back.Pixels[((back.Height / 2 * back.Width) + x) * 4])
                .ToList();
            Assert.All(row[row.IndexOf(255)..row.LastIndexOf(255)], alpha => Assert.Equal(255, alpha));
        }
    }

    [Fact]
    public void A_strangers_name_in_letters_that_no_font_has_is_no_work()
    {
        var fonts = new SystemFonts();
        int letter = 0x100000; // for private use

        // Each call asks for another code point, so an answer remembered from an earlier call
        // can't hide the cost.
        Assert.InRange(Garbage.Measure(() => fonts.Advance(letter++, FontWeight.Heavy)), 0, 1000);
    }

    /// <summary>
    /// Takes the highest fourth byte in a row: for width 10, row 2 and x 3 that is index (20 + 3) *
    /// 4 + 3 = 95.
    /// </summary>
    private static int Strongest(BakedImage picture, int row) =>
        Enumerable.Range(0, picture.Width).Max(x => picture.Pixels[((row * picture.Width) + x) * 4 + 3]);
}
