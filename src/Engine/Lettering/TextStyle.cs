namespace Marchwyn.Engine.Lettering;

using Marchwyn.Engine.Rendering;

/// <summary>
/// How glyphs are rendered. Lengths are in ems, so one style serves all sizes. A text tints the face with its colour,
/// and the outline, extrusion and shadow with its outline colour.
/// </summary>
public sealed record TextStyle
{
    /// <summary>Undecorated text, for panels and parchment.</summary>
    public static TextStyle Plain { get; } = new();

    /// <summary>Undecorated titles, for panels and parchment.</summary>
    public static TextStyle Title { get; } = new() { Weight = FontWeight.Heavy };

    /// <summary>White with a dark outline, for names, hints and numbers on any background.</summary>
    public static TextStyle Label { get; } =
        new()
        {
            Weight = FontWeight.Outlined,
            Spacing = 0.04f,
            Outline = 0.12f,
            Extrusion = 0.065f,
        };

    /// <summary>For buttons and headings: heavy and outlined, with a gradient and a shadow.</summary>
    public static TextStyle Heading { get; } =
        new()
        {
            Weight = FontWeight.Heavy,
            Spacing = 0.04f,
            Outline = 0.07f,
            Extrusion = 0.055f,
            ShadowOffset = 0.11f,
            ShadowAlpha = 0.35f,
            Bottom = Color.Hex("#d3e2f2"),
        };

    /// <summary>Headings of gold, for victories, prices and rewards.</summary>
    public static TextStyle Gold { get; } =
        Heading with
        {
            Top = Color.Hex("#fff6cc"),
            Middle = Color.Hex("#ffc832"),
            Bottom = Color.Hex("#f4941a"),
            Rim = Color.Hex("#b9540a"),
            Highlight = Color.Hex("#fff2b0"),
        };

    public FontWeight Weight { get; init; } = FontWeight.Text;

    /// <summary>Extra space between glyphs.</summary>
    public float Spacing { get; init; }

    /// <summary>The face's vertical gradient, from the cap height to the baseline.</summary>
    public Color Top { get; init; } = Color.White;
    public Color Middle { get; init; } = Color.White;
    public Color Bottom { get; init; } = Color.White;

    /// <summary>A darker edge around and below the face of large letters; clear for none.</summary>
    public Color Rim { get; init; } = Color.Clear;

    /// <summary>A bright line just inside the edge of large letters; clear for none.</summary>
    public Color Highlight { get; init; } = Color.Clear;

    /// <summary>How far the outline reaches beyond the letter; 0 for none.</summary>
    public float Outline { get; init; }

    /// <summary>How far the outline is extended downwards, to give the glyph depth.</summary>
    public float Extrusion { get; init; }

    /// <summary>The shadow's downward offset.</summary>
    public float ShadowOffset { get; init; }

    public float ShadowAlpha { get; init; }
}
