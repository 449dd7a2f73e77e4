namespace Marchwyn.Modes;

/// <summary>Starting a quest leads the player to the screen where it can be done.</summary>
public sealed partial class QuestController
{
    /// <summary>The screen of a started quest is ready.</summary>
    public static event Action<Quest>? OnQuestStart;

    private Quest? currentStartedQuest;

    private static MainUIController Menus => MainUIController.Instance;

    public void StartQuest(Quest quest)
    {
        currentStartedQuest = quest;
        switch (quest.QuestType, quest.QuestTargetType)
        {
            case (QuestType.Unlock or QuestType.Use or QuestType.Repair, var target):
                if (FindScreen(target) is { } screen)
                    Menus.OpenScreen(screen);
                OpenUpgradeMenuOrCallStartQuestEvent();
                break;
            case (QuestType.Play or QuestType.Collect, _):
                OpenMainMenuAndActivateGlobalAndFriendsPanel();
                break;
            case (QuestType.Open, QuestTargetType.PowerUpMenu):
            case (QuestType.Upgrade, QuestTargetType.Skill):
                OpenUpgradeMenuOrCallStartQuestEvent();
                break;
            case (QuestType.Open, QuestTargetType.StatsMenu):
            case (QuestType.Upgrade, QuestTargetType.GoldChest):
            case (QuestType.Skip, QuestTargetType.GoldTransfer):
            case (QuestType.Connect, _):
                OpenMainMenuOrCallStartQuestEvent();
                break;
        }
    }

    private static GameScreen? FindScreen(QuestTargetType target) =>
        target switch
        {
            QuestTargetType.Hero => GameScreen.Hero,
            QuestTargetType.Skill
            or QuestTargetType.SkillStar2
            or QuestTargetType.SkillStar3
            or QuestTargetType.SkillStar4 => GameScreen.SkillCardMenu,
            QuestTargetType.Level => GameScreen.MainScreen,
            _ => null,
        };

    private void OpenUpgradeMenuOrCallStartQuestEvent()
    {
        if (TutorialController.Instance.IsInTutorial)
            Menus.OpenScreen(GameScreen.MainScreen);
        else
            CallStartQuestEvent();
    }

    private void OpenMainMenuOrCallStartQuestEvent()
    {
        if (Menus.CurrentGameScreen == GameScreen.MainScreen)
            CallStartQuestEvent();
        else
            Menus.OpenScreen(GameScreen.MainScreen);
    }

    private void OpenMainMenuAndActivateGlobalAndFriendsPanel()
    {
        // the buttons that start a match belong to the main screen's main view
        const bool IsMainViewActive = true;
        if (Menus.CurrentGameScreen != GameScreen.MainScreen)
        {
            Menus.OpenScreen(GameScreen.MainScreen, IsMainViewActive);
            return;
        }
        Menus.SetMainMenuPanel(IsMainViewActive, isScreenExchange: false);
        CallStartQuestEvent();
    }

    private void CallStartQuestEvent()
    {
        if (currentStartedQuest is not { } quest)
            return;
        currentStartedQuest = null;
        SafeCall.Raise(this, OnQuestStart, quest);
    }

    private void HandleOnMainMenuChanged(bool isMainViewActive, bool isScreenExchange) => CallStartQuestEvent();
}
