namespace Marchwyn.Engine.Lettering;

/// <summary>The dimensions that define a font weight, in hundredths of the cap height.</summary>
internal sealed record WeightParameters(float Heaviness)
{
    /// <summary>The thickness of vertical strokes; <see cref="Bar"/> is that of horizontal ones.</summary>
    public float Stem { get; } = Lerp(14.4f, 28, Heaviness);

    public float Bar { get; } = Lerp(12.4f, 19.5f, Heaviness);

    /// <summary>The factor by which a stroke widens towards a free end, over <see cref="FlareLength"/>.</summary>
    public float Flare { get; init; } = Lerp(1.13f, 1.07f, Heaviness);

    public const float FlareLength = 34;

    /// <summary>The slope of stem tops, rising to the right.</summary>
    public float TopSlope { get; } = MathF.Tan(Lerp(8, 6, Heaviness) * MathF.PI / 180);

    public float CornerRadius { get; } = Lerp(3.2f, 5.5f, Heaviness);

    /// <summary>How far inside the stem's edge arches and bowls start.</summary>
    public float ArchInset { get; } = Lerp(5, 10, Heaviness);

    /// <summary>Thins the horizontal strokes of letters that have three, which would otherwise clog.</summary>
    public float CrowdedBar { get; } = Lerp(0.97f, 0.87f, Heaviness);

    public float DotHeight { get; } = Lerp(17.5f, 25, Heaviness);

    public static WeightParameters For(FontWeight weight) =>
        new(
            weight switch
            {
                FontWeight.Text => 0,
                FontWeight.Outlined => 1 / 3f,
                _ => 1,
            }
        );

    public static WeightParameters Thinnest { get; } = new(0);

    /// <summary>The parameters for a symbol that takes only a fraction of this weight.</summary>
    public WeightParameters Lightened(float fraction) =>
        fraction == 1 || Heaviness == 0 ? this : new(Heaviness * fraction);

    public float Interpolate(float light, float heavy) => Lerp(light, heavy, Heaviness);

    private static float Lerp(float light, float heavy, float heaviness) => light + (heavy - light) * heaviness;
}
