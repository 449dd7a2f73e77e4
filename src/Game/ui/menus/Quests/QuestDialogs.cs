namespace Marchwyn.UI;

/// <summary>The tutorial's dialogs about quests, in their order.</summary>
internal static class QuestDialogs
{
    public const int RevealCard = 3001;
    public const int TapCard = 3002;
    public const int CollectReward = 3003;
    public const int StartUpgradeQuest = 3004;

    public static void Show(int dialogIndex) =>
        TutorialController.Instance.ShowTutorialDialog(
            dialogIndex,
            Enums.ZurazDialogCharacter.SoldierHappy,
            Enums.ZurazDialogTrigger.Tutorial
        );
}
