namespace Marchwyn.UI;

using TargetType = UiTweenTarget.TweenTargetType;

/// <summary>Lists the quests, finished ones first, and flies a claimed reward to its counter.</summary>
public sealed class UIQuestScreen : Component
{
    private const string AnalyticsLocation = "QuestScreen";
    private const float DialogDelaySeconds = 0.6f;
    private static readonly Color Color1 = Color.Hex("#00000040");
    private static readonly Color Color2 = Color.Hex("#ffffff40");

    /// <summary>A claimed reward's icon has landed; the quest controller pays it.</summary>
    public static event Action<Quest>? OnQuestRewardAnimationComplete;

    /// <summary>The quests whose rewards are in the air, and those that landed before the last one.</summary>
    private readonly List<Quest> collectedQuests = [];
    private Vector2 contentSpawnPosition;

    public SceneObject QuestListContentObject { get; set; }

    /// <summary>The template of a row, with a <see cref="UIQuestEntry"/>.</summary>
    public Template QuestEntryPrefab { get; set; }
    public ScrollView OpenQuestsSrollRect { get; set; }

    /// <summary>The template of the flying icon, with a <see cref="RewardIcon"/>.</summary>
    public Template RewardAnimationPrefab { get; set; }
    public SceneObject RewardAnimationTapBlockerObject { get; set; }
    public SceneObject TutorialObject { get; set; }

    private static TutorialController Tutorial => TutorialController.Instance;
    private List<UIQuestEntry> Rows => QuestListContentObject.GetAllInChildren<UIQuestEntry>();

    public static Vector3 GetChildObjectPosition(RewardType rewardType) =>
        rewardType switch
        {
            RewardType.Gold => UiTweenTargetController.GetTweenTargetPosition(TargetType.Gold),
            RewardType.Rubies => UiTweenTargetController.GetTweenTargetPosition(TargetType.Rubies),
            RewardType.Globes => UiTweenTargetController.GetTweenTargetPosition(TargetType.Mana),
            _ => Vector3.Zero,
        };

    public static void ClearListContent(SceneObject contentObject) => Helpers.ClearSlot(contentObject);

    public static IEnumerator<Wait> ShowZurazTutorialDialog(int dialogIndex)
    {
        yield return Wait.Seconds(DialogDelaySeconds);
        Tutorial.Show(dialogIndex);
    }

    public void SetQuestLists()
    {
        ResetListContent(QuestListContentObject);
        var quests = QuestController.Instance;
        var nonRewarded = quests
            .GetListOfNonRewardedQuests()
            .OrderBy(static quest => quest.QuestState != QuestState.Done);
        StartRoutine(FillList([.. nonRewarded, .. quests.GetListOfRewardedQuests()], QuestListContentObject));
    }

    /// <summary>Adds one row a frame, so that the screen opens at once.</summary>
    public IEnumerator<Wait> FillList(List<Quest> quests, SceneObject contentObject)
    {
        for (int index = 0; index < quests.Count; index++)
        {
            InitQuest(quests[index], contentObject, index);
            yield return Wait.EndOfFrame;
        }
        // a quest that was claimed meanwhile has only moved behind the rows that existed then
        quests.FindAll(static quest => quest.QuestState == QuestState.Rewarded).ForEach(UpdateQuestLists);
    }

    public void InitQuest(Quest quest, SceneObject contentObject, int index)
    {
        var row = QuestEntryPrefab.Create<UIQuestEntry>(parent: contentObject);
        row.Init(quest);
        row.UpdateBackgroundColor(GetRowColor(index));
    }

    public void UpdateQuestLists(Quest updatedQuest)
    {
        if (Rows.Find(row => row.GetCurrentQuestId() == updatedQuest.ID) is { } updated)
        {
            updated.Init(updatedQuest);
            if (updatedQuest.QuestState == QuestState.Done)
                updated.Object.SiblingIndex = 0;
            else if (updatedQuest.QuestState == QuestState.Rewarded)
                updated.Object.SiblingIndex = QuestListContentObject.ChildCount - 1;
        }
        foreach (var (index, row) in Rows.Index())
            row.UpdateBackgroundColor(GetRowColor(index));
    }

    public void ResetListContent(SceneObject contentObject)
    {
        ClearListContent(contentObject);
        OpenQuestsSrollRect.Stop();
        contentObject.Rect.At = contentSpawnPosition;
    }

    /// <summary>Scrolls to the first quest that is rewarded, or that is not; to the end if there is none.</summary>
    public void ScrollTo(bool isRewarded)
    {
        if (Tutorial.IsInTutorial || Rows is not [.., var last] rows)
            return;
        var first = rows.Find(row => (row.CurrentQuest.QuestState == QuestState.Rewarded) == isRewarded);
        OpenQuestsSrollRect.ScrollTo((first ?? last).Object.Rect);
    }

    public IEnumerator<Wait> PlayRewardAnimation(Quest quest, Vector3 startPosition)
    {
        // the tutorial's next dialog follows the landing
        RewardAnimationTapBlockerObject.SetActive(Tutorial.IsInTutorial);
        var target = GetChildObjectPosition(quest.RewardType) with { Z = startPosition.Z };
        RewardAnimationPrefab
            .Create(startPosition, Quaternion.Identity, Object)
            .GetRequired<RewardIcon>()
            .Fly(quest.RewardType, target, withDepthOffset: false);
        yield return Wait.Seconds(RewardIcon.GrantAfterSeconds);
        RewardAnimationTapBlockerObject.SetActive(false);
        SafeCall.Raise(this, OnQuestRewardAnimationComplete, quest);
        if (quest == collectedQuests.LastOrDefault())
        {
            collectedQuests.ForEach(UpdateQuestLists);
            collectedQuests.Clear();
        }
        if (!Tutorial.IsInTutorial)
            yield break;
        Tutorial.TrackTutorialStepEnded(15, "getFirstQuestReward", AnalyticsLocation);
        Tutorial.TrackTutorialStepStarted(16, "upgradeSwordQuest");
    }

    // taken once: later the content is wherever the player has scrolled it
    protected override void Created() => contentSpawnPosition = QuestListContentObject.Rect.At;

    protected override void Enabled()
    {
        // a click on the tab of this very screen reopens it
        QuestController.Instance.GiveWaitingRewards();
        TutorialObject.SetActive(Tutorial.IsInTutorial);
        OpenQuestsSrollRect.IsVertical = !Tutorial.IsInTutorial;
        SetQuestLists();
        if (Tutorial.IsInTutorial)
        {
            Tutorial.TrackTutorialStepEnded(14, "openQuestSystem", AnalyticsLocation);
            Tutorial.TrackTutorialStepStarted(15, "getFirstQuestReward");
            StartRoutine(ShowZurazTutorialDialog(TutorialDialogs.CollectQuestReward));
        }
        QuestController.OnQuestStateUpdate += HandleOnQuestStateUpdate;
        UIQuestEntry.OnQuestStartReceiveReward += HandleOnQuestStartReceiveReward;
    }

    protected override void Disabled()
    {
        RewardAnimationTapBlockerObject.SetActive(false);
        collectedQuests.Clear();
        QuestController.OnQuestStateUpdate -= HandleOnQuestStateUpdate;
        UIQuestEntry.OnQuestStartReceiveReward -= HandleOnQuestStartReceiveReward;
    }

    private static Color GetRowColor(int index) => index % 2 == 0 ? Color1 : Color2;

    private void HandleOnQuestStateUpdate(Quest quest)
    {
        // rows must not move under the pointer while the player collects one reward after the other
        if (!collectedQuests.Contains(quest))
            UpdateQuestLists(quest);
        if (Tutorial.IsInTutorial)
            StartRoutine(ShowZurazTutorialDialog(TutorialDialogs.StartUpgradeQuest));
    }

    private void HandleOnQuestStartReceiveReward(Quest currentQuest, Vector3 rewardPosition)
    {
        if (currentQuest.QuestState != QuestState.Done)
            return;
        currentQuest.Claim();
        collectedQuests.Add(currentQuest);
        Rows.Find(row => row.CurrentQuest == currentQuest)?.Init(currentQuest);
        StartRoutine(PlayRewardAnimation(currentQuest, rewardPosition));
    }
}
