namespace Marchwyn.Engine.Lettering;

/// <summary>The dimensions that define a font weight, in hundredths of the cap height.</summary>
internal sealed record WeightRecipe(float Heaviness)
{
    /// <summary>The thickness of vertical strokes; <see cref="Bar"/> is that of horizontal ones.</summary>
    public float Stem { get; } = Mix(14.4f, 28, Heaviness);

    public float Bar { get; } = Mix(12.4f, 19.5f, Heaviness);

    /// <summary>The factor by which a stroke widens towards a free end, over <see cref="FlareLength"/>.</summary>
    public float Flare { get; init; } = Mix(1.13f, 1.07f, Heaviness);

    public const float FlareLength = 34;

    /// <summary>The slope of stem tops, rising to the right.</summary>
    public float TopSlope { get; } = MathF.Tan(Mix(8, 6, Heaviness) * MathF.PI / 180);

    public float CornerRadius { get; } = Mix(3.2f, 5.5f, Heaviness);

    /// <summary>How far inside the stem's edge arches and bowls start.</summary>
    public float ArchInset { get; } = Mix(5, 10, Heaviness);

    /// <summary>Thins the horizontal strokes of letters that have three, which would otherwise clog.</summary>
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

    /// <summary>The parameters for a symbol that takes only a fraction of this weight.</summary>
    public WeightRecipe Lightened(float share) => share == 1 || Heaviness == 0 ? this : new(Heaviness * share);

    public float Pick(float text, float heavy) => Mix(text, heavy, Heaviness);

    private static float Mix(float text, float heavy, float heaviness) => text + (heavy - text) * heaviness;
}
