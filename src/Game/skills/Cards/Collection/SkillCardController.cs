namespace Marchwyn.ActiveSkills;

/// <summary>
/// The player's skill cards and hero skills. Armies and widgets hold these very records. A lookup that finds nothing
/// returns the empty record.
/// </summary>
public sealed partial class SkillCardController : Component
{
    private const int LessonCopies = 2;

    public delegate void OnSkillCardHandler(ActiveSkillData activeSkillData);

    public static event OnSkillCardHandler? OnSkillCardBroken;

    /// <summary>Raised by wear, the bonus for a kill and a repair.</summary>
    public static event OnSkillCardHandler? OnSkillCardHealthChanged;
    public static event OnSkillCardHandler? OnSkillCardAmountChanged;

    private readonly ActiveSkillData noneSkill = new();

    public SkillCardController() => selectedSkillCard1 = selectedSkillCard2 = noneSkill;

    public static SkillCardController Instance { get; private set; }

    /// <summary>The skill types that exist as cards.</summary>
    public static List<ActiveSkillType> SkillList => [.. SkillCardKind.All.Select(static kind => kind.Type)];

    public SkillCardSet CardSet { get; set; }

    private List<ActiveSkillData> Cards => CardSet.Cards;
    private List<ActiveSkillData> HeroSkills => CardSet.HeroSkills;

    public ActiveSkillData GetNoneSkill() => noneSkill;

    public List<ActiveSkillData> GetAllSkillDatas() => Cards;

    /// <summary>The cards in a new list.</summary>
    [PublicAPI]
    public List<ActiveSkillData> GetActiveSkillDatas() => [.. Cards];

    public ActiveSkillData GetSkillDataById(int id) => FindById(Cards, id);

    public ActiveSkillData GetHeroSkillDataById(int id) => FindById(HeroSkills, id);

    public ActiveSkillData GetHeroSkillDataByHeroId(Hero.HeroIds heroId, int stars) =>
        CardSet.FindHeroSkill(heroId, stars) ?? noneSkill;

    /// <summary>The first tier of this skill.</summary>
    public ActiveSkillData GetActiveSkillData(ActiveSkillType type) =>
        Cards.Find(card => card.SkillType == type) ?? noneSkill;

    public ActiveSkillData GetEpicActiveSkillData(ActiveSkillType type) =>
        Cards.Find(card => card.SkillType == type && card.IsEpicSkill()) ?? noneSkill;

    /// <summary>The least seconds between two uses, whatever the card's tier or the hero's stars.</summary>
    internal int GetShortestCoolDown(ActiveSkillType type) =>
        Cards.Concat(HeroSkills).Where(record => record.SkillType == type).Min(static record => record.CoolDown);

    public ActiveSkillData GetSkillDataOfHigherCategory(ActiveSkillData card) => GetSkillDataById(card.ID + 1);

    [PublicAPI]
    public bool HasSkillWithID(int id) => GetSkillDataById(id) != noneSkill;

    [PublicAPI]
    public List<int> GetListOfEpicSkillDataIds() =>
        [.. Cards.Where(static card => card.IsEpicSkill()).Select(static card => card.ID)];

    /// <summary>Two different cards for a new bot; none in the tutorial.</summary>
    public List<int> GetRandomBotsSkillsIds()
    {
        if (TutorialController.Instance.IsInTutorial)
            return [];
        List<int> candidates =
        [
            .. SkillCardKind
                .All.Where(static kind => kind.IsForNewBots)
                .Select(kind => GetActiveSkillData(kind.Type).ID),
        ];
        int first = candidates[RandomNumbers.Shared.Range(0, candidates.Count)];
        candidates.Remove(first);
        return [first, candidates[RandomNumbers.Shared.Range(0, candidates.Count)]];
    }

    /// <summary>False if there is no such card.</summary>
    public bool AddSkillCardToInventory(int skillCardId, int amount, bool refillHealth)
    {
        var card = GetSkillDataById(skillCardId);
        if (card == noneSkill)
            return false;
        if (refillHealth)
            card.SetSkillHealthToMaxValue();
        ChangeAmount(card, amount);
        return true;
    }

    /// <summary>False if the player has no such card.</summary>
    public bool RemoveSkillCardFormInventory(int skillCardId, int amount)
    {
        var card = GetSkillDataById(skillCardId);
        if (card.Amount <= 0)
            return false;
        ChangeAmount(card, -(long)amount);
        return true;
    }

    public void RemoveAllSkillCards() =>
        SaveController.Commit(() =>
        {
            Cards.ForEach(static card => card.Amount = 0);
            ResetSelectedSkills();
        });

    protected override void Created()
    {
        Instance = this;
        ResetRecords();
    }

    protected override void Enabled()
    {
        GameController.OnCancelGame += HandleOnCancelGame;
        GameController.OnRestart += HandleOnRestart;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        TimeController.OnTickAction += HandleOnTickAction;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        Level.OnLevelUp += HandleOnLevelUp;
        LocalNotificationController.OnNotificationsCleared += RemoveLocalNotification;
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
    }

    protected override void Disabled()
    {
        GameController.OnCancelGame -= HandleOnCancelGame;
        GameController.OnRestart -= HandleOnRestart;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        TimeController.OnTickAction -= HandleOnTickAction;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        Level.OnLevelUp -= HandleOnLevelUp;
        LocalNotificationController.OnNotificationsCleared -= RemoveLocalNotification;
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
    }

    // the notification service forgets all reminders whenever the player comes back
    protected override void AppPaused(bool paused)
    {
        if (paused)
            SetLocalNotification(FindNextUpgrade());
    }

    private ActiveSkillData FindById(List<ActiveSkillData> records, int id)
    {
        foreach (var record in records)
            if (record.ID == id)
                return record;
        return noneSkill;
    }

    private void ResetRecords()
    {
        foreach (var card in Cards)
        {
            card.MaxHealth = Balancing.Instance.MaxSkillHealth;
            card.Reset();
        }
        HeroSkills.ForEach(static skill => skill.Reset());
    }

    private void ChangeAmount(ActiveSkillData card, long change) =>
        SaveController.Commit(() =>
        {
            bool isFirst = card.Amount == 0;
            card.Amount = (int)Math.Clamp(card.Amount + change, 0, int.MaxValue);
            // the wear goes with the last copy; older saves still have it when the next one comes
            if (isFirst || card.Amount == 0)
                card.SetSkillHealthToMaxValue();
            Raise(OnSkillCardAmountChanged, card);
        });

    // a listener that fails must not undo the commit that it is told about
    private void Raise(OnSkillCardHandler? handlers, ActiveSkillData card) =>
        SafeCall.Raise(this, handlers, handler => handler(card));

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.HoldRightButton)
            AddSkillCardToInventory((int)ActiveSkills.Sword_Tier1, LessonCopies, refillHealth: false);
        else if (dialogIndex == TutorialDialogs.HunirTaunts)
            AddSkillCardToInventory((int)ActiveSkills.Dragon_Tier1, LessonCopies, refillHealth: false);
    }
}
