namespace Marchwyn.ActiveSkills;

/// <summary>The player's skill cards.</summary>
public sealed class SkillCardController : Component
{
    public delegate void OnSkillCardBrokenHandler(ActiveSkillData activeSkillData);

    public static event OnSkillCardBrokenHandler? OnSkillCardBroken;

    public delegate void OnSkillCardSelectionStateChangedHandler(ActiveSkillData activeSkillData, bool isSelected);

    public static event OnSkillCardSelectionStateChangedHandler? OnSkillCardSelectionStateChanged;

    public static SkillCardController Instance { get; private set; }

    /// <summary>All cards, and all versions of the heroes' skills.</summary>
    public List<ActiveSkillData> SkillDatas { get; set; } = [];
    public List<ActiveSkillData> HeroSkillDatas { get; set; } = [];

    public ActiveSkillData GetSkillDataById(int id) => SkillDatas.Find(data => data.ID == id) ?? new ActiveSkillData();

    public ActiveSkillData GetHeroSkillDataById(int id) =>
        HeroSkillDatas.Find(data => data.ID == id) ?? new ActiveSkillData();

    /// <summary>The two equipped cards; 0 for an empty slot.</summary>
    public List<int> GetCurrentSelectedSkillIds() => [0, 0];

    public static List<ActiveSkillType> SkillList { get; } = [];

    public List<ActiveSkillData> GetCurrentSelectedSkillCards() => [new(), new()];

    public List<ActiveSkillType> GetCurrentSelectedSkillTypes() => [ActiveSkillType.None, ActiveSkillType.None];

    public bool HasUnlockedHeroSkill() => false;

    /// <summary>Two different cards for a bot.</summary>
    public List<int> GetRandomBotsSkillsIds() => [];

    /// <summary>The hero's skill for his star count; the empty record when there is none.</summary>
    public ActiveSkillData GetHeroSkillDataByHeroId(Hero.HeroIds heroId, int stars) => new();

    public ActiveSkillData GetCurrentSelectedSkillCardOfType(ActiveSkillType type) => new();

    /// <summary>The first card that needs repair, optionally among the equipped ones only.</summary>
    public ActiveSkillData? CheckForRepairEquipdSkills(bool onlySelected) =>
        SkillDatas.Find(data =>
            !onlySelected && data.Amount > 0 && data.Health <= Balancing.Instance.MinSkillHealthForRepair
        );

    /// <summary>Both slots hold a card; also true while there are no cards to equip.</summary>
    public bool HasEquipedSkills() => SkillDatas.Count == 0;

    /// <summary>A card or a hero's skill unlocks at exactly this level.</summary>
    public bool HasUnlocksForLevel(int level) =>
        SkillDatas.Concat(HeroSkillDatas).Any(data => data.UnlockLevel == level);

    public void ReplaceSkillFromSelection(ActiveSkillType skillType, int skillID) { }

    public void ReduceSkillHealth(int skillID) { }

    protected override void Created() => Instance = this;
}
