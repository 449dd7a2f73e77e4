namespace Marchwyn.Engine.Lettering;

/// <summary>The measures that make a weight out of a skeleton, in hundredths of the cap height.</summary>
internal sealed record WeightRecipe(float Heaviness)
{
    /// <summary>Thickness of an upright, and of a level stroke.</summary>
    public float Stem { get; } = Mix(14.4f, 28, Heaviness);

    public float Bar { get; } = Mix(12.4f, 19.5f, Heaviness);

    /// <summary>How much a stroke widens towards a free end, and over which length.</summary>
    public float Flare { get; init; } = Mix(1.13f, 1.07f, Heaviness);

    public const float FlareLength = 34;

    /// <summary>Stem tops rise to the right by so much a unit of width.</summary>
    public float TopSlope { get; } = MathF.Tan(Mix(8, 6, Heaviness) * MathF.PI / 180);

    public float CornerRadius { get; } = Mix(3.2f, 5.5f, Heaviness);

    /// <summary>Arches and bowls begin so far inside the stem's edge.</summary>
    public float ArchInset { get; } = Mix(5, 10, Heaviness);

    /// <summary>Level strokes of letters with three storeys, which would clog otherwise.</summary>
    public float CrowdedBar { get; } = Mix(0.97f, 0.87f, Heaviness);

    public float DotHeight { get; } = Mix(17.5f, 25, Heaviness);

    public static WeightRecipe For(LetterWeight weight) =>
        new(
            weight switch
            {
                LetterWeight.Text => 0,
                LetterWeight.Outlined => 1 / 3f,
                _ => 1,
            }
        );

    public static WeightRecipe Thinnest { get; } = new(0);

    /// <summary>The weight for a sign that takes on only a share of the heaviness.</summary>
    public WeightRecipe Lightened(float share) => share == 1 || Heaviness == 0 ? this : new(Heaviness * share);

    public float Pick(float text, float heavy) => Mix(text, heavy, Heaviness);

    private static float Mix(float text, float heavy, float heaviness) => text + (heavy - text) * heaviness;
}
