namespace Marchwyn.Modes;

/// <summary>Keeps the quests. Nothing is polled: the place where something happens reports it here.</summary>
public sealed partial class QuestController : Component
{
    public const string Key = "Quests";

    /// <summary>A quest has reached its target, and its reward can be claimed.</summary>
    public static event Action<Quest>? OnQuestComplete;

    /// <summary>A quest's reward was paid.</summary>
    public static event Action<Quest>? OnQuestStateUpdate;

    public static QuestController Instance { get; private set; }

    public QuestList QuestList { get; set; }

    private List<Quest> Quests => QuestList.Quests;

    /// <summary>All but the quests that can't be done here: the login needs a provider.</summary>
    private List<Quest> OfferedQuests =>
        Quests.FindAll(static quest =>
            quest is not { QuestTargetType: QuestTargetType.Social, QuestState: QuestState.Open }
            || SocialLoginController.Instance.IsAvailable
        );

    /// <summary>Reports progress to all open quests.</summary>
    public void CheckQuests(QuestType questType, QuestTargetType questTargetType, int value)
    {
        foreach (var quest in Quests)
            if (quest.CheckQuest(questType, questTargetType, value))
                SafeCall.Raise(this, OnQuestComplete, quest);
    }

    /// <summary>Pays the quest's reward, unless it has been paid.</summary>
    public void GiveQuestRewardToPlayer(Quest quest)
    {
        if (quest is { QuestState: QuestState.Rewarded, IsRewardWaiting: false })
            return;
        quest.GiveQuestReward();
        SafeCall.Raise(this, OnQuestStateUpdate, quest);
    }

    /// <summary>Pays the rewards whose flight was cut off.</summary>
    public void GiveWaitingRewards() =>
        Quests.FindAll(static quest => quest.IsRewardWaiting).ForEach(GiveQuestRewardToPlayer);

    public List<Quest> GetListOfOpenQuests() =>
        OfferedQuests.FindAll(static quest => quest.QuestState == QuestState.Open);

    public List<Quest> GetListOfNonRewardedQuests() =>
        OfferedQuests.FindAll(static quest => quest.QuestState != QuestState.Rewarded);

    public List<Quest> GetListOfDoneQuests() => Quests.FindAll(static quest => quest.QuestState == QuestState.Done);

    public List<Quest> GetListOfRewardedQuests() =>
        Quests.FindAll(static quest => quest.QuestState == QuestState.Rewarded);

    public bool HasDoneQuests() => Quests.Exists(static quest => quest.QuestState == QuestState.Done);

    public int GetAmountOfTotalQuests() => OfferedQuests.Count;

    public Quest? GetQuestById(string questId) => Quests.Find(quest => quest.ID == questId);

    /// <summary>Puts all quests into the state that the current tutorial step expects.</summary>
    public void ResetQuests() => SaveController.Commit(() => Quests.ForEach(static quest => quest.ResetQuest()));

    public JSONObject SaveValues()
    {
        var record = JSONObject.CreateArray(Quests.Select(static quest => quest.Save()));
        Preferences.SetRecord(Key, record);
        return record;
    }

    public void LoadValues(JSONObject? jsonQuestData)
    {
        if ((jsonQuestData ?? JSONObject.Parse(Preferences.GetText(Key))) is not { IsArray: true } records)
            return;
        foreach (var record in records)
            GetQuestById(record.GetText("id"))?.Load(record);
    }

    protected override void Created()
    {
        Quests.ForEach(static quest => quest.ResetProgress());
        Instance = this;
    }

    protected override void Enabled()
    {
        MainUIController.OnSceneLoaded += CallStartQuestEvent;
        MainUIController.OnMainMenuChanged += HandleOnMainMenuChanged;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        UIQuestScreen.OnQuestRewardAnimationComplete += GiveQuestRewardToPlayer;
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
    }

    protected override void Disabled()
    {
        MainUIController.OnSceneLoaded -= CallStartQuestEvent;
        MainUIController.OnMainMenuChanged -= HandleOnMainMenuChanged;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        UIQuestScreen.OnQuestRewardAnimationComplete -= GiveQuestRewardToPlayer;
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        // leaving the quest screen cuts a reward's flight off
        GiveWaitingRewards();
        if (gameScreen == GameScreen.Settings)
            CheckQuests(QuestType.Open, QuestTargetType.StatsMenu, 1);
    }

    private void HandleOnSaveGameLoaded()
    {
        foreach (var quest in Quests.Where(static quest => quest.IsLevelQuest))
            quest.CurrentValue = Level.PlayerLevel;
        CheckQuests(QuestType.Unlock, QuestTargetType.Level, Level.PlayerLevel);
        if (SocialLoginController.Instance.IsLoggedInSocial)
            CheckQuests(QuestType.Connect, QuestTargetType.Social, 1);
    }
}
