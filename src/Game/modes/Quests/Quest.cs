namespace Marchwyn.Modes;

/// <summary>A long-running task with its reward, and the player's progress in it.</summary>
public sealed class Quest
{
    // the tutorial has the player claim the first quest and start the upgrade quest
    public const string FirstQuestId = "Q1";
    public const string SkillQuestId = "Q7";
    public const string UpgradeQuestId = "Q15";

    private int? pendingTicket;

    public string ID { get; set; } = "";
    public QuestType QuestType { get; set; }
    public QuestTargetType QuestTargetType { get; set; }
    public int TargetValue { get; set; }
    public int CurrentValue { get; set; }
    public RewardType RewardType { get; set; }
    public int RewardValue { get; set; }
    public QuestState QuestState { get; set; }

    public bool IsLevelQuest => QuestType == QuestType.Unlock && QuestTargetType == QuestTargetType.Level;

    public bool HasCurrencyReward => RewardType is RewardType.Gold or RewardType.Rubies or RewardType.Globes;

    /// <summary>Claimed, and its reward is still in flight.</summary>
    public bool IsRewardWaiting => QuestState == QuestState.Rewarded && pendingTicket is not null;

    /// <summary>Applies a report; true when it completes the quest.</summary>
    public bool CheckQuest(QuestType questType, QuestTargetType questTargetType, int value)
    {
        if (questType != QuestType || questTargetType != QuestTargetType || QuestState != QuestState.Open)
            return false;
        // the level and the days are reported as totals
        long progress = QuestTargetType is QuestTargetType.Level or QuestTargetType.Day
            ? value
            : (long)CurrentValue + value;
        CurrentValue = (int)Math.Clamp(progress, 0, TargetValue);
        SaveController.RequestSave();
        if (CurrentValue < TargetValue)
            return false;
        QuestState = QuestState.Done;
        return true;
    }

    /// <summary>Marks the quest as rewarded. The reward is saved, and waits for <see cref="GiveQuestReward"/>.</summary>
    public void Claim() =>
        SaveController.Commit(() =>
        {
            QuestState = QuestState.Rewarded;
            var reward = new Reward(RewardType, RewardValue, "");
            if (HasCurrencyReward)
                pendingTicket = PendingRewards.Add(reward);
            AnalyticsController.Instance.LogAnalyticsTransaction(
                new TransactionEvent("quest:" + ID, "questReward", "QuestUI") { IsSpentFirst = true }.Received(reward)
            );
        });

    public void GiveQuestReward() =>
        SaveController.Commit(() =>
        {
            if (!IsRewardWaiting)
                Claim();
            if (pendingTicket is { } ticket)
                PendingRewards.Grant(ticket);
            pendingTicket = null;
        });

    public void ResetProgress() => (CurrentValue, QuestState) = (0, QuestState.Open);

    /// <summary>Puts the quest into the state that the current tutorial step expects.</summary>
    public void ResetQuest()
    {
        switch (TutorialController.Instance.CurrentTutorialStep)
        {
            // a restarted tutorial points at the upgrade quest's go button again, which only an open quest has
            case TutorialSteps.ChestTutorial when ID is SkillQuestId or UpgradeQuestId:
                ResetProgress();
                break;
            case TutorialSteps.ChestTutorial when IsLevelQuest:
                (CurrentValue, QuestState) = (1, QuestState.Open);
                break;
            case TutorialSteps.QuestTutorial when ID == FirstQuestId:
                (CurrentValue, QuestState) = (1, QuestState.Done);
                break;
        }
    }

    public JSONObject Save() =>
        new()
        {
            ["id"] = ID,
            ["value"] = CurrentValue,
            ["questState"] = (int)QuestState,
        };

    public void Load(JSONObject jsonQuest)
    {
        ID = jsonQuest.GetText("id", ID);
        CurrentValue = jsonQuest.GetInt("value");
        QuestState = (QuestState)jsonQuest.GetInt("questState");
    }
}
