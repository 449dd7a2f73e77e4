/*
 * Builds a sheet of text samples for judging the font by eye, writes it as a PNG and then prints
 * rasterising times. Run loads the font, connects the system fonts for fallback advances and hands
 * both to Draw. Draw fills four background areas and passes one shared SpecimenText to the method
 * that writes on each. Positions are fixed pixels and y is a line's baseline, so a change of text
 * or size calls for a check of its neighbours.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Diagnostics;
using Marchwyn.Engine.Lettering;
using SkiaSharp;

/// <summary>
/// Renders the font in all styles and sizes on one preview sheet:
/// <c>dotnet run --project src/Desktop -- specimen out.png</c>.
/// </summary>
public static class FontSpecimen
{
    private static readonly SKColor Ink = SKColor.Parse("#1a2140");
    private static readonly SKColor Brown = SKColor.Parse("#6b3d1a");
    private static readonly SKColor Pale = SKColor.Parse("#ffd978");

    /// <summary>
    /// Overwrites an existing file, but its folder must exist. The sheet and the file stay open
    /// until the method returns, so they are closed after the benchmark.
    /// </summary>
    public static void Run(string content, string file)
    {
        var font = VectorFont.Load(content);
        var systemFonts = new SystemFonts();
        // Must come before Draw: the layout asks the font, not systemFonts, for advances, even for
        // a glyph whose outline comes from the system fonts.
        font.FallbackAdvance = systemFonts.Advance;
        using var sheet = Draw(font, systemFonts);
        using var output = File.Create(file);
        sheet.Encode(output, SKEncodedImageFormat.Png, 100);
        Benchmark(font, systemFonts);
    }

    private static SKBitmap Draw(VectorFont font, SystemFonts systemFonts)
    {
        // The four areas tile the sheet: 880 + 740 + 460 = 2080 pixels in height, and 1010 + 910 =
        // 1920 in width for the two in the middle. The caller disposes the bitmap.
        var sheet = new SKBitmap(1920, 2080);
        using var canvas = new SKCanvas(sheet);
        var text = new SpecimenText(canvas, font, systemFonts);
        // Each background goes down before its text, because the opaque rectangle would cover
        // anything drawn there earlier.
        Fill(0, 0, 1920, 880, "#8cc84b");
        WriteOnGrass(text);
        Fill(0, 880, 1010, 740, "#f5e3b8");
        WriteOnParchment(text);
        Fill(1010, 880, 910, 740, "#2d4f8c");
        WriteOnPanel(text);
        Fill(0, 1620, 1920, 460, "#15233f");
        WriteAlphabet(text);
        return sheet;

        void Fill(int x, int y, int width, int height, string color)
        {
            using var paint = new SKPaint { Color = SKColor.Parse(color) };
            canvas.DrawRect(x, y, width, height, paint);
        }
    }

    private static void WriteOnGrass(SpecimenText text)
    {
        text.WriteCentered("VICTORY!", TextStyle.Gold, 200, 960, 200);
        text.WriteCentered("Gold Rush", TextStyle.Heading, 148, 960, 370);
        text.WriteCentered("Mine Marathon 01:27", TextStyle.Heading, 104, 960, 510);
        text.WriteCentered("Hold the hill for 30 seconds, then run for the boats!", TextStyle.Label, 36, 960, 590);
        text.WriteCentered(
            "Sigrún   Åsa   Łukasz   José   Jürgen   Ødger   Şebnem   Željko",
            TextStyle.Label,
            28,
            960,
            650
        );
        text.WriteCentered("+250    −12    ×3    68/75    100 %    2nd    Level 18", TextStyle.Heading, 44, 960, 730);
        text.WriteCentered(
            "White with a dark outline and a short shadow stays easy to read over grass, even at 20 pixels.",
            TextStyle.Label,
            22,
            960,
            790
        );
        text.WriteCentered(
            "The same on a small screen, with all that is left of it: Bjarni 12, Åsa 9, Şebnem 7",
            TextStyle.Label,
            16,
            960,
            840
        );
    }

    private static void WriteOnParchment(SpecimenText text)
    {
        text.Write("The Long Shore", TextStyle.Title, 86, 40, 965, Brown);
        // Nothing wraps text, so sentences are broken by hand and must end before x = 1010. The
        // panel there is filled later and would cover the end of a longer line.
        text.Write("Your crew lands at dawn. Chop wood, dig for gold and", TextStyle.Plain, 36, 40, 1035, Ink);
        text.Write("build a hall before the tide turns!", TextStyle.Plain, 36, 40, 1083, Ink);
        text.Write(
            "Every soldier you lose is gone for good, so sound the horn and retreat in",
            TextStyle.Plain,
            26,
            40,
            1145,
            Ink
        );
        text.Write(
            "time. Quick axes win small fights; big shields win long ones. “Who flees",
            TextStyle.Plain,
            26,
            40,
            1181,
            Ink
        );
        text.Write("first, pays the feast,” says Jarl Ásgeir.", TextStyle.Plain, 26, 40, 1217, Ink);
        text.Write(
            "A longhouse feeds twelve, a bakery feeds thirty. Towers see far but burn well, so keep a",
            TextStyle.Plain,
            22,
            40,
            1270,
            Ink
        );
        text.Write(
            "bucket near. Sheep are worth 15 coins each, lost boots nothing.",
            TextStyle.Plain,
            22,
            40,
            1298,
            Ink
        );
        text.Write("ÄÖÜäöüß éèçñåøłžő", TextStyle.Title, 80, 40, 1400, Brown);
        text.Write("ÄÖÜäöüß éèçñåøłžő   ÆŒæœðþ ĄĘŚČŘŤŮĞİ ąęśčřťůğı", TextStyle.Plain, 36, 40, 1460, Ink);
        text.Write("Never mixed up:  Il1  O0Q  S5  B8  rn m  cl d  vv w  ij", TextStyle.Plain, 38, 40, 1530, Ink);
        // The Greek and Ukrainian words also exercise the fallback if the font lacks their
        // letters, as the rasteriser then takes outlines from the system fonts.
        text.Write(
            "Il1  O0Q  S5  B8  rn m  cl d  vv w  ij  –  Ελλάδα  Україна  at 20 pixels",
            TextStyle.Plain,
            20,
            40,
            1580,
            Ink
        );
    }

    private static void WriteOnPanel(SpecimenText text)
    {
        // Without a colour, Write tints the face white, which leaves the colours that the style
        // itself paints unchanged.
        text.Write("Market", TextStyle.Gold, 76, 1060, 970);
        text.Write("03:47", TextStyle.Gold, 60, 1560, 970);
        text.Write("Longhouse", TextStyle.Plain, 36, 1060, 1040, Pale);
        text.Write("1,250    480    7,119    23,604", TextStyle.Plain, 36, 1360, 1040, SKColors.White);
        text.Write("Pay on the pier. No refunds after a storm.", TextStyle.Plain, 28, 1060, 1100, Pale);
        text.Write("Prices rise by 5 % for every hall that your rivals build.", TextStyle.Plain, 20, 1060, 1140, Pale);
        text.Write("Build now  480", TextStyle.Heading, 64, 1060, 1230);
        text.Write("0123456789", TextStyle.Gold, 88, 1060, 1340);
        // Ones beside mixed digits show whether digits take equal widths. The next line repeats
        // the text at the same x and size in another style, for comparison.
        text.Write("11:11:11      20:48:30      09:57:46", TextStyle.Plain, 36, 1060, 1410, Pale);
        text.Write("11:11:11      20:48:30      09:57:46", TextStyle.Label, 36, 1060, 1470);
    }

    private static void WriteAlphabet(SpecimenText text)
    {
        text.WriteCentered("ABCDEFGHIJKLMNOPQRSTUVWXYZ&!?", TextStyle.Title, 71, 960, 1710, SKColors.White);
        text.WriteCentered("abcdefghijklmnopqrstuvwxyzßæøłđ", TextStyle.Title, 71, 960, 1792, SKColors.White);
        text.WriteCentered("ABCDEFGHIJKLMNOPQRSTUVWXYZ  0123456789", TextStyle.Plain, 49, 960, 1880, Pale);
        text.WriteCentered(
            "abcdefghijklmnopqrstuvwxyz  .,:;!?&%()[]/+−×=„“”‘’«»€£$@#*",
            TextStyle.Plain,
            49,
            960,
            1940,
            Pale
        );
        text.WriteCentered(
            "The five boxing wizards jump quickly. Zwölf Boxkämpfer jagen Viktor quer über den Sylter Deich.",
            TextStyle.Plain,
            32,
            960,
            2010,
            SKColors.White
        );
    }

    /// <summary>
    /// Rasterises the printable ASCII characters except the space, at one size for each style, and
    /// throws the images away. The backing is part of the time where the style has an outline.
    /// </summary>
    private static void Benchmark(VectorFont font, SystemFonts systemFonts)
    {
        var rasterizer = new GlyphRasterizer(font, systemFonts);
        // The sizes lie on both sides of the rasteriser's ornate limit of 40: 23 is below it, 56
        // and 104 are above.
        foreach (
            var (name, style, size) in new[]
            {
                ("label", TextStyle.Label, 23),
                ("heading", TextStyle.Heading, 56),
                ("gold", TextStyle.Gold, 104),
            }
        )
        {
            // The best of ten runs counts, because JIT compilation in early runs and other work on
            // the machine only add time.
            double best = double.MaxValue;
            for (int run = 0; run < 10; run++)
            {
                var watch = Stopwatch.StartNew();
                // From '!' (33) to '~' (126) there are 126 − 33 + 1 = 94 characters, the count
                // printed below, so change both together.
                for (int codePoint = '!'; codePoint <= '~'; codePoint++)
                    rasterizer.Rasterize(codePoint, style, size);
                best = Math.Min(best, watch.Elapsed.TotalMilliseconds);
            }

            Console.WriteLine($"{name}, {size} pixels: 94 letters in {best:0.0} ms");
        }
    }
}
