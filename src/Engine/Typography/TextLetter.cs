namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// A letter of a text that has been laid out. Code may move, turn and stretch it: places are seen from the text's
/// object, in pixels as drawn, y up.
/// </summary>
public struct TextLetter
{
    /// <summary>A code point.</summary>
    public int Letter { get; internal init; }

    /// <summary>Its place in the text, tags included.</summary>
    public int Index { get; internal init; }

    public int Line { get; internal set; }

    /// <summary>The font size.</summary>
    public float Size { get; internal set; }

    /// <summary>How far the next letter is.</summary>
    public float Advance { get; internal set; }

    /// <summary>The left end of its baseline.</summary>
    public Vector2 Pen { get; set; }

    /// <summary>The directions in which it is drawn; their lengths stretch it.</summary>
    public Vector2 Across { get; set; }
    public Vector2 Up { get; set; }

    /// <summary>Given by a tag or by code; null = the text's own colour.</summary>
    public Color? Color { get; set; }

    public readonly bool IsVisible => Letter is not (' ' or '\n' or '\u00A0');

    /// <summary>The middle of the letter on its baseline: what stays in place when it is bent along a curve.</summary>
    public readonly Vector2 Middle => Pen + Across * (Advance / 2);

    internal LetterStyle Style { get; init; }

    /// <summary>Size and advance as parts of the text's font size.</summary>
    internal float Share { get; init; }
    internal float Step { get; set; }

    /// <summary>What is drawn for the letter here: a colon between digits sits higher.</summary>
    internal int Shape { get; set; }
    internal LetterPicture? Picture { get; set; }

    /// <summary>Puts the middle of its baseline on a point, with the baseline running in a direction.</summary>
    public void Bend(Vector2 middle, Vector2 across, Vector2 up)
    {
        Across = across;
        Up = up;
        Pen = middle - across * (Advance / 2);
    }
}
