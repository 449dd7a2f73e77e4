namespace Marchwyn.UI;

/// <summary>A row of the quest list.</summary>
public sealed class UIQuestEntry : Component
{
    public delegate void OnQuestStartReceiveRewardHandler(Quest currentQuest, Vector3 rewardPosition);
    public static event OnQuestStartReceiveRewardHandler? OnQuestStartReceiveReward;

    public SceneObject IsDoneTaskPanel { get; set; }

    // one panel for each state, with the reward's icon and amount
    public SceneObject IsOpenRewardedPanel { get; set; }
    public Image IsOpenRewardImage { get; set; }
    public Text IsOpenRewardValueText { get; set; }
    public SceneObject IsDoneRewardedPanel { get; set; }
    public Image IsDoneRewardImage { get; set; }
    public Text IsDoneRewardValueText { get; set; }
    public SceneObject IsRewardedRewardedPanel { get; set; }
    public Image IsRewardedRewardImage { get; set; }
    public Text IsRewardedRewardValueText { get; set; }

    public Text TitleText { get; set; }
    public Text DescriptionText { get; set; }
    public Image TopicImage { get; set; }
    public Image ProgressImage { get; set; }
    public Text ProgressText { get; set; }
    public SceneObject TutorialBlockerObject { get; set; }
    public SceneObject TutorialStartButtonPointerObject { get; set; }
    public SceneObject TutorialRewardButtonPointerObject { get; set; }
    public Image BackGroundImage { get; set; }

    public Quest CurrentQuest { get; private set; } = new();

    public void Init(Quest quest)
    {
        CurrentQuest = quest;
        TitleText.Term = $"Quest.{quest.ID}.Title";
        DescriptionText.Term = $"Quest.{quest.ID}.Description";
        TopicImage.Sprite = AtlasManager.FindMenuSprite(GetTopicIcon(quest));
        // the level goes on counting after its quest is done
        int progress = Math.Min(quest.CurrentValue, quest.TargetValue);
        ProgressImage.Fill = (float)progress / Math.Max(quest.TargetValue, 1);
        ProgressText.Value = $"{progress}/{quest.TargetValue}";
        TutorialStartButtonPointerObject.SetActive(false);
        TutorialRewardButtonPointerObject.SetActive(false);
        TutorialBlockerObject.SetActive(TutorialController.Instance.IsInTutorial);
        IsDoneTaskPanel.SetActive(quest.QuestState == QuestState.Done);
        ShowPanel(QuestState.Open, IsOpenRewardedPanel, IsOpenRewardImage, IsOpenRewardValueText);
        ShowPanel(QuestState.Done, IsDoneRewardedPanel, IsDoneRewardImage, IsDoneRewardValueText);
        ShowPanel(QuestState.Rewarded, IsRewardedRewardedPanel, IsRewardedRewardImage, IsRewardedRewardValueText);
    }

    public void UpdateBackgroundColor(Color color) => BackGroundImage.Color = color;

    public string GetCurrentQuestId() => CurrentQuest.ID;

    public void ActionOnGo() => QuestController.Instance.StartQuest(CurrentQuest);

    public void ActionOnReceiveReward()
    {
        TutorialRewardButtonPointerObject.SetActive(false);
        OnQuestStartReceiveReward?.Invoke(CurrentQuest, IsDoneRewardImage.Object.Position);
    }

    public void HandleOnTutorialDialogClosed(int currentTutorialDialogIndex)
    {
        if (FindPointer(currentTutorialDialogIndex) is not { } pointer)
            return;
        pointer.SetActive(true);
        TutorialBlockerObject.SetActive(false);
    }

    /// <summary>The pointer to the button that a tutorial dialog asks for; null if that is in another row.</summary>
    internal SceneObject? FindPointer(int dialogIndex) =>
        (dialogIndex, CurrentQuest.ID) switch
        {
            (TutorialDialogs.CollectQuestReward, Quest.FirstQuestId) => TutorialRewardButtonPointerObject,
            (TutorialDialogs.StartUpgradeQuest, Quest.UpgradeQuestId) => TutorialStartButtonPointerObject,
            _ => null,
        };

    protected override void Enabled() => ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;

    protected override void Disabled() => ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;

    private static string GetTopicIcon(Quest quest) =>
        (quest.QuestType, quest.QuestTargetType) switch
        {
            (QuestType.Repair, _) => "repair",
            (QuestType.Upgrade, _) => "upgrade",
            (_, QuestTargetType.Level) => "star",
            (_, QuestTargetType.OnlineMatch) => "battle",
            (_, QuestTargetType.FriendsMatch or QuestTargetType.Social) => "friends",
            (_, QuestTargetType.StatsMenu) => "gear",
            (_, QuestTargetType.Skill or QuestTargetType.SkillStar2 or QuestTargetType.SkillStar3) => "cards",
            (_, QuestTargetType.SkillStar4) => "starEpic",
            (_, QuestTargetType.Chest) => "Chest_Bronze",
            (_, QuestTargetType.Gold) => "currencyIcon_Gold",
            (_, QuestTargetType.Hero) => "heroes",
            (_, QuestTargetType.LeagueLevel) => "league",
            (_, QuestTargetType.Day) => "clock",
            _ => "quests",
        };

    private void ShowPanel(QuestState state, SceneObject panel, Image icon, Text amount)
    {
        panel.SetActive(CurrentQuest.QuestState == state);
        icon.Sprite = PriceLabel.FindIcon(CurrentQuest.RewardType);
        amount.Value = $"{CurrentQuest.RewardValue}";
    }
}
