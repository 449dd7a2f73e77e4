/*
 * Supplies advances and outlines for code points from font files installed on the machine. Advance
 * and Outline both go through Find, which asks Search for a typeface and then builds a font of a
 * size that suits the game's own letters. Search walks the files in the order that Penalty gives
 * them and stops at the first font that contains the code point. Files, opened fonts and search
 * results are cached for the life of the object, while the font that Find returns is new for each
 * call and is disposed by its caller.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Collections.Concurrent;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Objects;
using SkiaSharp;

/// <summary>
/// Finds glyphs that the game's font lacks in the system's fonts. Files are opened by path, because the drawing library
/// can't look fonts up by name on every platform.
/// </summary>
internal sealed class SystemFonts
{
    // the best matches for the game's font come first
    private static readonly string[] PreferredNames =
    [
        "segoeui",
        "dejavusans",
        "notosans",
        "arial",
        "helvetica",
        "sans",
        "gothic",
    ];
    /// <summary>
    /// Each match costs 20 in Penalty, more than the worst rank (7) and a wrong weight (10)
    /// together, so a file with such a name comes after all files without one.
    /// </summary>
    private static readonly string[] AvoidedNames =
    [
        "mono",
        "serif",
        "italic",
        "oblique",
        "cond",
        "light",
        "thin",
        "math",
        "times",
        "courier",
    ];

    /// <summary>
    /// A null stays in the cache too, so a file that can't be opened is tried only once.
    /// </summary>
    private readonly ConcurrentDictionary<string, SKFont?> opened = new();
    /// <summary>
    /// A null records that no font has the code point, which saves walking through all the files
    /// again.
    /// </summary>
    private readonly ConcurrentDictionary<(int CodePoint, bool IsBold), SKTypeface?> found = new();

    // lazy: most players never need a fallback glyph
    private readonly Lazy<string[]> files = new(FindFiles);

    /// <summary>The files for regular and bold letters, the best matches first.</summary>
    private readonly ConcurrentDictionary<bool, string[]> sorted = new();

    /// <summary>The glyph's advance, in ems.</summary>
    public float Advance(int codePoint, FontWeight weight)
    {
        // Disposing the font leaves its typeface alone, which the caches still hold.
        using var font = Find(codePoint, weight);
        // Without a font, the advance is the box's width with its left margin on both sides: 0.44
        // + 2 * 0.06 = 0.56 em.
        return font?.MeasureText(char.ConvertFromUtf32(codePoint)) ?? MissingGlyphBox.Width + 2 * MissingGlyphBox.Left;
    }

    /// <summary>The glyph's outline with the pen at 0, y down; a box if no font has it.</summary>
    public SKPath Outline(int codePoint, FontWeight weight, float size)
    {
        using var font = Find(codePoint, weight);
        // The path is null if no font was found or if the font has no outline for the glyph; both
        // cases end in the box.
        var shape = font?.GetGlyphPath(font.GetGlyph(codePoint));
        if (shape is null)
        {
            using var box = new SKPathBuilder();
            box.AddRect(MissingGlyphBox);
            // The inner rectangle runs the other way round, so the winding rule leaves it empty
            // and the box becomes a frame 0.05 em thick.
            box.AddRect(SKRect.Inflate(MissingGlyphBox, -0.05f, -0.05f), SKPathDirection.CounterClockwise);
            shape = box.Detach();
        }

        using (shape)
        using (var scaled = new SKPathBuilder())
        {
            // The shape was made for size 1, so the requested size is also the scale factor.
            scaled.AddPath(shape, SKMatrix.CreateScale(size, size));
            return scaled.Detach();
        }
    }

    /// <summary>
    /// The box stands on the baseline and is as tall as a capital; its top is negative because y
    /// points down.
    /// </summary>
    private static SKRect MissingGlyphBox => new(0.06f, -VectorFont.CapHeight, 0.5f, 0);

    // a font for size 1, scaled so that its cap height matches the game's font
    private SKFont? Find(int codePoint, FontWeight weight)
    {
        // Only Heavy counts as bold; other weights share the regular entries in the caches.
        bool isBold = weight == FontWeight.Heavy;
        if (found.GetOrAdd((codePoint, isBold), Search) is not { } typeface)
            return null;

        // Measured at size 1000 and divided again, the cap height comes out in ems; 0.7 stands in
        // if the font reports none. A font with capitals 0.5 em tall gets the size CapHeight /
        // 0.5, twice the game's cap height.
        using var sample = new SKFont(typeface, 1000);
        float capHeight = sample.Metrics.CapHeight > 0 ? sample.Metrics.CapHeight / 1000 : 0.7f;
        return new SKFont(typeface, VectorFont.CapHeight / capHeight)
        {
            Subpixel = true,
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Embolden = isBold && !typeface.IsBold,
        };
    }

    /// <summary>
    /// The query is lazy: files are opened one by one until a font has the glyph, and the opened
    /// ones serve later searches.
    /// </summary>
    private SKTypeface? Search((int CodePoint, bool IsBold) requested) =>
        sorted
            .GetOrAdd(requested.IsBold, SortFiles)
            .Select(file => opened.GetOrAdd(file, Open))
            .FirstOrDefault(font => font?.ContainsGlyph(requested.CodePoint) == true)
            ?.Typeface;

    /// <summary>
    /// In a collection (.ttc), this opens the first face only.
    /// </summary>
    private static SKFont? Open(string file) => SKTypeface.FromFile(file) is { } typeface ? new SKFont(typeface) : null;

    /// <summary>
    /// The sort is stable, so files with equal penalties stay in the order in which they were
    /// found. Names are lowered here because Penalty compares with lower-case words.
    /// </summary>
    private string[] SortFiles(bool isBold) =>
        [.. files.Value.OrderBy(file => Penalty(Path.GetFileNameWithoutExtension(file).ToLowerInvariant(), isBold))];

    private static string[] FindFiles()
    {
        string home = System.Environment.GetFolderPath(System.Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            System.Environment.GetFolderPath(System.Environment.SpecialFolder.Fonts),
            Path.Combine(
                System.Environment.GetFolderPath(System.Environment.SpecialFolder.LocalApplicationData),
                "Microsoft",
                "Windows",
                "Fonts"
            ),
            "/usr/share/fonts",
            "/usr/local/share/fonts",
            Path.Combine(home, ".fonts"),
            Path.Combine(home, ".local/share/fonts"),
            "/System/Library/Fonts",
            "/Library/Fonts",
            Path.Combine(home, "Library/Fonts"),
        ];
        // Without IgnoreInaccessible, one folder that may not be read would end the whole
        // enumeration with an exception.
        var recursive = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        // The pattern is only a coarse filter for three-letter extensions with a t in the middle;
        // the check after it decides, whatever the case of the letters.
        return
        [
            .. folders
                .Distinct()
                .Where(Directory.Exists)
                .SelectMany(folder => Directory.EnumerateFiles(folder, "*.?t?", recursive))
                .Where(file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc"),
        ];
    }

    /// <summary>
    /// Lower is better. For regular letters, "dejavusans" gets 1, "dejavusans-bold" 1 + 10 = 11 and
    /// "dejavusansmono" 1 + 20 = 21; a name with no known word starts at 7. The first matching
    /// entry counts, so "dejavusans" isn't ranked as "sans".
    /// </summary>
    private static int Penalty(string name, bool isBold)
    {
        int rank = Array.FindIndex(PreferredNames, name.Contains);
        bool looksBold = name.Contains("bold") || name.EndsWith("bd", StringComparison.Ordinal);
        return (rank < 0 ? PreferredNames.Length : rank)
            + 20 * AvoidedNames.Count(name.Contains)
            + (looksBold == isBold ? 0 : 10);
    }
}
