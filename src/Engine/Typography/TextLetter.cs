namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// A laid-out glyph, which code may move, rotate and stretch. Positions are local to the text's object, in reference
/// pixels, y up.
/// </summary>
public struct TextLetter
{
    public int Letter { get; internal init; }

    /// <summary>Its index in the string, tags included.</summary>
    public int Index { get; internal init; }

    public int Line { get; internal set; }

    /// <summary>The font size.</summary>
    public float Size { get; internal set; }

    /// <summary>The distance to the next glyph.</summary>
    public float Advance { get; internal set; }

    /// <summary>The left end of its baseline.</summary>
    public Vector2 Pen { get; set; }

    /// <summary>The glyph's axes; their lengths scale it.</summary>
    public Vector2 Across { get; set; }
    public Vector2 Up { get; set; }

    /// <summary>Given by a tag or by code; null = the text's own colour.</summary>
    public Color? Color { get; set; }

    public readonly bool IsVisible => Letter is not (' ' or '\n' or '\u00A0');

    /// <summary>The centre of the glyph's baseline: the anchor for bending it along a curve.</summary>
    public readonly Vector2 Middle => Pen + Across * (Advance / 2);

    internal LetterStyle Style { get; init; }

    /// <summary>Size and advance relative to the text's font size.</summary>
    internal float Share { get; init; }
    internal float Step { get; set; }

    /// <summary>The contextual form that is drawn, such as the raised colon between digits.</summary>
    internal int Shape { get; set; }
    internal LetterPicture? Picture { get; set; }

    /// <summary>Centres the glyph's baseline on a point, with the given axes.</summary>
    public void Bend(Vector2 middle, Vector2 across, Vector2 up)
    {
        Across = across;
        Up = up;
        Pen = middle - across * (Advance / 2);
    }
}
