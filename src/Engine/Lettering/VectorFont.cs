namespace Marchwyn.Engine.Lettering;

using System.Collections.Concurrent;
using System.Numerics;

/// <summary>
/// The game's font: metrics and outlines generated from stroke skeletons. Lengths are in ems; multiply them by the font
/// size. Thread-safe.
/// </summary>
public sealed class VectorFont(SkeletonFile skeletons)
{
    public const float XHeight = 0.55f;
    public const float CapHeight = XHeight / 0.75f;
    public const float Ascender = 1.07f * CapHeight;
    public const float Descender = -0.29f * CapHeight;

    /// <summary>From baseline to baseline, with room for accents on capitals.</summary>
    public const float LineHeight = 1.3f;

    /// <summary>A raised colon, used between two digits.</summary>
    public const char ClockColon = '\uE000';

    private const float Unit = CapHeight / 100;
    private const float AccentClearance = 3.5f;

    private readonly ConcurrentDictionary<(int CodePoint, FontWeight Weight), GlyphMetrics> metricsCache = new();
    private readonly GlyphBuilder[] builders =
    [
        .. Enum.GetValues<FontWeight>().Select(weight => new GlyphBuilder(WeightParameters.For(weight), skeletons)),
    ];

    public static VectorFont Load(string contentFolder) => new(SkeletonFile.Read(SkeletonFile.GetPath(contentFolder)));

    /// <summary>Gives the advance of a character that this font lacks; the window uses the system's fonts.</summary>
    public Func<int, FontWeight, float> FallbackAdvance { get; set; } = (_, _) => 0.6f;

    /// <summary>The thickness of horizontal strokes.</summary>
    public static float BarThickness(FontWeight weight) => WeightParameters.For(weight).Bar * Unit;

    [PublicAPI]
    public IEnumerable<int> CodePoints => skeletons.Letters.Keys.Concat(Accents.Decompositions.Keys);

    public bool Has(int codePoint) => GetSpaceFraction(codePoint) >= 0 || builders[0].Has(codePoint);

    /// <summary>The distance from this glyph's origin to the next one's.</summary>
    public float Advance(int codePoint, FontWeight weight) => GetMetrics(codePoint, weight).Advance;

    /// <summary>The advance adjustment for a pair of characters; usually 0 or slightly negative.</summary>
    public float Kerning(int first, int second, FontWeight weight) =>
        GlyphSpacing.Kerning(GetMetrics(first, weight).BaseLetter, GetMetrics(second, weight).BaseLetter) * Unit;

    /// <summary>The glyph to use for a character between these neighbours (0 at either end of the text).</summary>
    public static int ContextualForm(int before, int codePoint, int after) =>
        codePoint == ':' && before is >= '0' and <= '9' && after is >= '0' and <= '9' ? ClockColon : codePoint;

    /// <summary>Builds the outline; not cached. Small sizes look better without rounded corners.</summary>
    public GlyphOutline Outline(int codePoint, FontWeight weight, bool isRounded = true)
    {
        if (!builders[(int)weight].Has(codePoint))
            return GlyphOutline.Empty;
        var outline = GlyphOutline.FromContours(builders[(int)weight].Build(codePoint, isRounded));
        return outline.Transformed(Unit, new Vector2(GetMetrics(codePoint, weight).Shift, 0));
    }

    private GlyphMetrics GetMetrics(int codePoint, FontWeight weight) =>
        metricsCache.TryGetValue((codePoint, weight), out var metrics)
            ? metrics
            : metricsCache.GetOrAdd((codePoint, weight), ComputeMetrics(codePoint, weight));

    private GlyphMetrics ComputeMetrics(int codePoint, FontWeight weight)
    {
        var parameters = WeightParameters.For(weight);
        if (GetSpaceFraction(codePoint) is >= 0 and var fraction)
            return new GlyphMetrics(GlyphSpacing.WordSpace(parameters) * fraction * Unit, 0, ' ');
        if (!builders[0].Has(codePoint))
            return new GlyphMetrics(FallbackAdvance(codePoint, weight), 0, 0);

        int baseLetter = Accents.Decompositions.TryGetValue(codePoint, out var accented)
            ? accented.BaseLetter
            : codePoint;
        var outline = GlyphOutline.FromContours(builders[(int)weight].Build(baseLetter, isRounded: true));
        float width = outline.Max.X - outline.Min.X;
        if (baseLetter is >= '0' and <= '9')
        {
            float cell = GlyphSpacing.DigitWidth(parameters);
            return new GlyphMetrics(cell * Unit, ((cell - width) / 2 - outline.Min.X) * Unit, baseLetter);
        }

        float left = GlyphSpacing.LeftBearing(baseLetter, parameters),
            right = GlyphSpacing.RightBearing(baseLetter, parameters);
        if (baseLetter != codePoint)
        {
            // an accent may be wider than its letter, but must not touch the next one
            var accentedOutline = GlyphOutline.FromContours(builders[(int)weight].Build(codePoint, isRounded: true));
            float leftOverhang = outline.Min.X - accentedOutline.Min.X,
                rightOverhang = accentedOutline.Max.X - outline.Max.X;
            left = leftOverhang > 0 ? MathF.Max(left, leftOverhang + AccentClearance) : left;
            right = rightOverhang > 0 ? MathF.Max(right, rightOverhang + AccentClearance) : right;
        }

        return new GlyphMetrics((left + width + right) * Unit, (left - outline.Min.X) * Unit, baseLetter);
    }

    // the width of a blank character as a fraction of a word space; negative for visible characters
    private static float GetSpaceFraction(int codePoint) =>
        codePoint switch
        {
            ' ' or '\u00A0' => 1,
            '\u2009' or '\u202F' => 0.5f,
            < ' '
            or (>= 0x200B and <= 0x200F)
            or (>= 0x2028 and <= 0x202E)
            or (>= 0x2060 and <= 0x206F)
            or (>= 0xFE00 and <= 0xFE0F)
            or 0xFEFF => 0,
            _ => -1,
        };

    /// <param name="Advance">The distance to the next glyph's origin.</param>
    /// <param name="Shift">The horizontal offset from the skeleton's origin to the pen.</param>
    /// <param name="BaseLetter">The letter without its accent.</param>
    private readonly record struct GlyphMetrics(float Advance, float Shift, int BaseLetter);
}
