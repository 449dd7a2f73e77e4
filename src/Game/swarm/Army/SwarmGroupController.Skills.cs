namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private readonly List<ActiveSkill> activeSkills = [];
    private ActiveSkill? skillHero;

    // the skills that a card can wake
    public ActiveSkillRangeAttack ActiveSkillRangeAttack { get; set; }
    public ActiveSkillShield ActiveSkillShield { get; set; }
    public ActiveSkillSplit ActiveSkillSplit { get; set; }
    public ActiveSkillDragon ActiveSkillDragon { get; set; }
    public ActiveSkillSword ActiveSkillSword { get; set; }
    public ActiveSkillSpeed ActiveSkillSpeed { get; set; }

    public ActiveSkillData? HeroSkillData => skillHero.OrNull()?.GetActiveSkillData();

    public List<ActiveSkill> GetActiveSkills() => activeSkills;

    public ActiveSkill? GetActiveHeroSkill() => skillHero;

    public ActiveSkill? GetActiveSkill(ActiveSkillType skillType) =>
        activeSkills.Find(skill => skill.GetActiveSkillData().SkillType == skillType);

    public bool HasActiveSkill(ActiveSkillType skillType, bool temporaryAdded) =>
        GetActiveSkill(skillType) is { } skill && (!temporaryAdded || skill.GetActiveSkillData().IsTemporaryAdded);

    public bool UseActiveSkill(ActiveSkillType skillType, object? param) => GetActiveSkill(skillType)?.UseSkill(param) ?? false;

    public bool CanUseSkill(ActiveSkillType skillType) => GetActiveSkill(skillType)?.CanUseSkill() ?? false;

    public bool UseHeroSkill(object? param) => false;

    public bool CanUseHeroSkill(ActiveSkillType skill) => false;

    public bool HasAiHeroSkill(AiVision.AiHeroSkill kind) => false;

    public Hero.HeroIds GetActiveHeroId() => Hero.HeroIds.None;

    public void InitSkill(ActiveSkillData skillData)
    {
    }

    public void InitHeroSkill(Hero.HeroIds heroID, ActiveSkillData skillData)
    {
    }

    /// <summary>Lends a card for a live mission, or takes it back.</summary>
    public void UpdateActiveSkills(LiveMissionType liveMissionType)
    {
    }
}
