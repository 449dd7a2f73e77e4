namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>
/// How a text looks: its weight, and what is painted with it. Outline, drop and shadow are parts of the font size, so
/// that one style serves all sizes.
/// </summary>
public sealed record LetterStyle
{
    /// <summary>White with a dark outline and a thick lower edge: readable over everything.</summary>
    public static LetterStyle Heading { get; } = new()
    {
        Weight = LetterWeight.Heavy, Spacing = 0.04f, Outline = 0.07f, Drop = 0.055f, ShadowDrop = 0.11f, ShadowAlpha = 0.35f,
    };

    /// <summary>The same for labels and names.</summary>
    public static LetterStyle Label { get; } = new()
    {
        Weight = LetterWeight.Outlined, Spacing = 0.05f, Outline = 0.125f, Drop = 0.073f,
    };

    /// <summary>Bare letters, on panels and parchment.</summary>
    public static LetterStyle Plain { get; } = new();

    public LetterWeight Weight { get; init; } = LetterWeight.Text;

    /// <summary>Added between letters.</summary>
    public float Spacing { get; init; }

    /// <summary>How far the outline reaches beyond the letter; 0 for none.</summary>
    public float Outline { get; init; }

    /// <summary>The outline is painted a second time so much lower, as if the letter were thick.</summary>
    public float Drop { get; init; }

    public float ShadowDrop { get; init; }

    public float ShadowAlpha { get; init; }
}
