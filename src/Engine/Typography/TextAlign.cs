namespace Marchwyn.Engine.Typography;

/// <summary>The text's alignment in its rectangle. Justified lines fill the width, except a paragraph's last.</summary>
public enum TextAlign
{
    TopLeft,
    Top,
    TopRight,
    TopJustified,
    Left,
    Center,
    Right,
    Justified,
    BottomLeft,
    Bottom,
    BottomRight,
    BottomJustified,
}
