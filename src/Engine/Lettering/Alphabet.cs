namespace Marchwyn.Engine.Lettering;

using System.Collections.Concurrent;
using System.Numerics;

/// <summary>
/// The game's own lettering: measures and outlines, grown from skeletons. All lengths are font sizes: multiply them
/// with the size of the text. Letters are code points, so a char will do. May be asked from several threads.
/// </summary>
public sealed class Alphabet(SkeletonFile skeletons)
{
    public const float XHeight = 0.55f;
    public const float CapHeight = XHeight / 0.75f;
    public const float Ascender = 1.07f * CapHeight;
    public const float Descender = -0.29f * CapHeight;

    /// <summary>From baseline to baseline, with room for accents on capitals.</summary>
    public const float LineHeight = 1.3f;

    /// <summary>Stands for the colon between two digits, where it sits higher.</summary>
    public const char ClockColon = '\uE000';

    private const float Unit = CapHeight / 100;
    private const float AccentAir = 3.5f;

    private readonly ConcurrentDictionary<(int Letter, LetterWeight Weight), LetterMeasure> measures = new();
    private readonly LetterBuilder[] builders =
    [
        .. Enum.GetValues<LetterWeight>().Select(weight => new LetterBuilder(WeightRecipe.For(weight), skeletons)),
    ];

    public static Alphabet Load(string file) => new(SkeletonFile.Read(file));

    /// <summary>Tells how wide a letter is that the alphabet lacks; the window asks the player's fonts.</summary>
    public Func<int, LetterWeight, float> ForeignAdvance { get; set; } = (_, _) => 0.6f;

    /// <summary>How thick level strokes are.</summary>
    public static float Bar(LetterWeight weight) => WeightRecipe.For(weight).Bar * Unit;

    public IEnumerable<int> Letters => skeletons.Letters.Keys.Concat(Accents.Of.Keys);

    public bool Has(int letter) => SpaceOf(letter) >= 0 || builders[0].Has(letter);

    /// <summary>How far the pen moves on.</summary>
    public float Advance(int letter, LetterWeight weight) => Measure(letter, weight).Advance;

    /// <summary>What is added to the advance of a letter when this one follows; mostly 0, or a little less.</summary>
    public float Kerning(int first, int second, LetterWeight weight) =>
        LetterSpacing.Between(Measure(first, weight).Plain, Measure(second, weight).Plain) * Unit;

    /// <summary>The letter to draw and measure in place of this one between its neighbours (0 at an end).</summary>
    public static int InContext(int before, int letter, int after) =>
        letter == ':' && before is >= '0' and <= '9' && after is >= '0' and <= '9' ? ClockColon : letter;

    /// <summary>Built anew by each call. Small sizes want the corners sharp.</summary>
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

        int plain = Accents.Of.TryGetValue(letter, out var accented) ? accented.Plain : letter;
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
            // an accent may be broader than its letter, but must not touch the next one's
            var whole = LetterOutline.Of(builders[(int)weight].Build(letter, isRounded: true));
            float overLeft = outline.Min.X - whole.Min.X,
                overRight = whole.Max.X - outline.Max.X;
            left = overLeft > 0 ? MathF.Max(left, overLeft + AccentAir) : left;
            right = overRight > 0 ? MathF.Max(right, overRight + AccentAir) : right;
        }

        return new LetterMeasure((left + width + right) * Unit, (left - outline.Min.X) * Unit, plain);
    }

    // the part of a word space that an empty letter takes; negative for those that show something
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

    /// <param name="Advance">How far the pen moves on.</param>
    /// <param name="Shift">From the skeleton's origin to the pen.</param>
    /// <param name="Plain">The letter without its accent.</param>
    private readonly record struct LetterMeasure(float Advance, float Shift, int Plain);
}
