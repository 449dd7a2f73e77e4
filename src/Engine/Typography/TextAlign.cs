namespace Marchwyn.Engine.Typography;

/// <summary>Where a text lies in its rectangle. Justified lines are as long as the rectangle is wide, but for the last.</summary>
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
