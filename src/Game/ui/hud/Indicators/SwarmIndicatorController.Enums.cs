namespace Marchwyn.UI;

public sealed partial class SwarmIndicatorController
{
    public enum IndicatorType
    {
        Army,
        RuneStone,
        Treasure,
        LiveMissionMercenaryCamp,
        EmojiReaction,
    }

    /// <summary>A side of the screen; the value is the arrow's clockwise angle in degrees.</summary>
    public enum TargetDirection
    {
        None = -1,
        Top = 0,
        TopRight = 45,
        Right = 90,
        BottomRight = 135,
        Bottom = 180,
        BottomLeft = 225,
        Left = 275,
        TopLeft = 320,
    }

    public enum ArmyDebugVisibilityStates
    {
        Undefined,
        OutOfRange,
        InRange,
        OnScreen,
        HiddenInTrees,
        HiddenForSize,
    }
}
