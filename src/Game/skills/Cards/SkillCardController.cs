namespace Marchwyn.ActiveSkills;

/// <summary>The player's skill cards.</summary>
public sealed partial class SkillCardController : Component
{
    public delegate void OnSkillCardBrokenHandler(ActiveSkillData activeSkillData);

    public static event OnSkillCardBrokenHandler? OnSkillCardBroken;

    public static SkillCardController Instance { get; private set; }

    /// <summary>All cards, and all versions of the heroes' skills.</summary>
    public List<ActiveSkillData> SkillDatas { get; set; } = [];
    public List<ActiveSkillData> HeroSkillDatas { get; set; } = [];

    public ActiveSkillData GetSkillDataById(int id) => SkillDatas.Find(data => data.ID == id) ?? new ActiveSkillData();

    public ActiveSkillData GetHeroSkillDataById(int id) => HeroSkillDatas.Find(data => data.ID == id) ?? new ActiveSkillData();

    public ActiveSkillData GetCurrentSelectedSkillCardOfType(ActiveSkillType type) => new();

    public void ReplaceSkillFromSelection(ActiveSkillType skillType, int skillID)
    {
    }

    protected override void Created() => Instance = this;
}
