namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// A laid-out glyph, which code may move, rotate and stretch. Positions are local to the text's object, in reference
/// pixels, y up.
/// </summary>
public struct TextGlyph
{
    public int CodePoint { get; internal init; }

    public int Line { get; internal set; }

    /// <summary>The font size.</summary>
    public float Size { get; internal set; }

    /// <summary>The distance to the next glyph.</summary>
    public float Advance { get; internal set; }

    /// <summary>The left end of its baseline.</summary>
    public Vector2 Pen { get; set; }

    /// <summary>The glyph's axes; their lengths scale it.</summary>
    public Vector2 Right { get; set; }
    public Vector2 Up { get; set; }

    /// <summary>Given by a tag or by code; null = the text's own colour.</summary>
    public Color? Color { get; set; }

    public readonly bool IsVisible => CodePoint is not (' ' or '\n' or '\u00A0');

    /// <summary>The centre of the glyph's baseline: the anchor for bending it along a curve.</summary>
    public readonly Vector2 Center => Pen + Right * (Advance / 2);

    internal TextStyle Style { get; init; }

    /// <summary>Size and advance relative to the text's font size.</summary>
    internal float RelativeSize { get; init; }
    internal float RelativeAdvance { get; set; }

    /// <summary>The contextual form that is drawn, such as the raised colon between digits.</summary>
    internal int DisplayCodePoint { get; set; }
    internal BakedGlyph? Baked { get; set; }

    /// <summary>Centres the glyph's baseline on a point, with the given axes.</summary>
    public void PlaceOnBaseline(Vector2 center, Vector2 right, Vector2 up)
    {
        Right = right;
        Up = up;
        Pen = center - right * (Advance / 2);
    }
}
