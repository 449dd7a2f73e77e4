namespace Marchwyn.UI;

/// <summary>The indexes of the tutorial dialogs that teach the skill buttons.</summary>
internal static class SkillDialogs
{
    public const int FillLeftSlot = 6;
    public const int ShowButtons = 9;
    public const int ChooseCard = 61;
    public const int FillRightSlot = 72;

    public static bool AllowsDragon(int dialogIndex) => dialogIndex is 24 or ChooseCard or 73 or 74;
}
