namespace Marchwyn.Engine.Lettering;

using System.Collections.Concurrent;
using System.Numerics;

/// <summary>
/// The game's font: metrics and outlines generated from stroke skeletons. Lengths are in ems; multiply them by the font
/// size. Thread-safe.
/// </summary>
public sealed class Alphabet(SkeletonFile skeletons)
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
    private const float AccentAir = 3.5f;

    private readonly ConcurrentDictionary<(int Letter, LetterWeight Weight), LetterMeasure> measures = new();
    private readonly LetterBuilder[] builders =
    [
        .. Enum.GetValues<LetterWeight>().Select(weight => new LetterBuilder(WeightRecipe.For(weight), skeletons)),
    ];

    public static Alphabet Load(string file) => new(SkeletonFile.Read(file));

    /// <summary>Gives the advance of a character that this font lacks; the window uses the system's fonts.</summary>
    public Func<int, LetterWeight, float> ForeignAdvance { get; set; } = (_, _) => 0.6f;

    /// <summary>The thickness of horizontal strokes.</summary>
    public static float Bar(LetterWeight weight) => WeightRecipe.For(weight).Bar * Unit;

    public IEnumerable<int> Letters => skeletons.Letters.Keys.Concat(Accents.Of.Keys);

    public bool Has(int letter) => SpaceOf(letter) >= 0 || builders[0].Has(letter);

    /// <summary>The distance from this glyph's origin to the next one's.</summary>
    public float Advance(int letter, LetterWeight weight) => Measure(letter, weight).Advance;

    /// <summary>The advance adjustment for a pair of characters; usually 0 or slightly negative.</summary>
    public float Kerning(int first, int second, LetterWeight weight) =>
        LetterSpacing.Between(Measure(first, weight).Plain, Measure(second, weight).Plain) * Unit;

    /// <summary>The glyph to use for a character between these neighbours (0 at either end of the text).</summary>
    public static int InContext(int before, int letter, int after) =>
        letter == ':' && before is >= '0' and <= '9' && after is >= '0' and <= '9' ? ClockColon : letter;

    /// <summary>Builds the outline; not cached. Small sizes look better without rounded corners.</summary>
    public LetterOutline Outline(int letter, LetterWeight weight, bool isRounded = true)
    {
        if (!builders[(int)weight].Has(letter))
            return LetterOutline.Empty;
        var outline = LetterOutline.Of(builders[(int)weight].Build(letter, isRounded));
        return outline.Transformed(Unit, new Vector2(Measure(letter, weight).Shift, 0));
    }

    private LetterMeasure Measure(int letter, LetterWeight weight) =>
        measures.TryGetValue((letter, weight), out var measure)
            ? measure
            : measures.GetOrAdd((letter, weight), FindMeasure(letter, weight));

    private LetterMeasure FindMeasure(int letter, LetterWeight weight)
    {
        var recipe = WeightRecipe.For(weight);
        if (SpaceOf(letter) is >= 0 and var share)
            return new LetterMeasure(LetterSpacing.WordSpace(recipe) * share * Unit, 0, ' ');
        if (!builders[0].Has(letter))
            return new LetterMeasure(ForeignAdvance(letter, weight), 0, 0);

        int plain = Accents.Of.TryGetValue(letter, out var accented) ? accented.BaseLetter : letter;
        var outline = LetterOutline.Of(builders[(int)weight].Build(plain, isRounded: true));
        float width = outline.Max.X - outline.Min.X;
        if (plain is >= '0' and <= '9')
        {
            float cell = LetterSpacing.DigitCell(recipe);
            return new LetterMeasure(cell * Unit, ((cell - width) / 2 - outline.Min.X) * Unit, plain);
        }

        float left = LetterSpacing.Left(plain, recipe),
            right = LetterSpacing.Right(plain, recipe);
        if (plain != letter)
        {
            // an accent may be wider than its letter, but must not touch the next one
            var whole = LetterOutline.Of(builders[(int)weight].Build(letter, isRounded: true));
            float overLeft = outline.Min.X - whole.Min.X,
                overRight = whole.Max.X - outline.Max.X;
            left = overLeft > 0 ? MathF.Max(left, overLeft + AccentAir) : left;
            right = overRight > 0 ? MathF.Max(right, overRight + AccentAir) : right;
        }

        return new LetterMeasure((left + width + right) * Unit, (left - outline.Min.X) * Unit, plain);
    }

    // the width of a blank character as a fraction of a word space; negative for visible characters
    private static float SpaceOf(int letter) =>
        letter switch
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
    /// <param name="Plain">The letter without its accent.</param>
    private readonly record struct LetterMeasure(float Advance, float Shift, int Plain);
}
