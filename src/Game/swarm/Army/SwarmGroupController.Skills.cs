namespace Marchwyn.SwarmLogic;

/// <summary>What the army can do: up to two cards, and its hero's skill.</summary>
public sealed partial class SwarmGroupController
{
    private const int StarsOfLentGoddess = 3;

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

    /// <summary>An aimed skill gets the point that it aims at.</summary>
    public bool UseActiveSkill(ActiveSkillType skillType, object? param) =>
        GetActiveSkill(skillType)?.UseSkill(param) ?? false;

    public bool CanUseSkill(ActiveSkillType skillType) => GetActiveSkill(skillType)?.CanUseSkill() ?? false;

    public bool UseHeroSkill(object? param)
    {
        if (!skillHero.Exists() || !skillHero.UseSkill(param))
            return false;
        if (hero is not null)
            OnHeroSkillUsed?.Invoke(hero, GetGroupCenter());
        return true;
    }

    public bool CanUseHeroSkill(ActiveSkillType skill)
    {
        if (skillHero.Exists())
            return skillHero.CanUseSkill();
        DebugController.LogError("skillHero was null");
        return false;
    }

    public bool HasAiHeroSkill(SharedAiHeroSkill kind) => HasAiHeroSkill(kind.Value);

    public bool HasAiHeroSkill(AiVision.AiHeroSkill kind) =>
        skillHero.Exists()
        && HeroId
            == kind switch
            {
                AiVision.AiHeroSkill.InstantRangeAttack => Hero.HeroIds.Vikings_Mjoelnar,
                AiVision.AiHeroSkill.Shield => Hero.HeroIds.Vikings_Bjoern,
                AiVision.AiHeroSkill.Charge => Hero.HeroIds.Vikings_Nurgrim,
                AiVision.AiHeroSkill.PoisonCloud => Hero.HeroIds.Vikings_Voodoo,
                AiVision.AiHeroSkill.TerrorGoat => Hero.HeroIds.Vikings_TerrorGoat,
                AiVision.AiHeroSkill.Teleport => Hero.HeroIds.Vikings_Teleporter,
                _ => Hero.HeroIds.None,
            };

    /// <summary>A hero's skill has the number of its hero.</summary>
    public Hero.HeroIds GetActiveHeroId() =>
        HeroSkillData is { } data && Enum.IsDefined((Hero.HeroIds)data.SkillType)
            ? (Hero.HeroIds)data.SkillType
            : Hero.HeroIds.None;

    /// <summary>Gives the army a card, or a better one of a kind that it has.</summary>
    public void InitSkill(ActiveSkillData skillData)
    {
        ActiveSkill? skill = skillData.SkillType switch
        {
            ActiveSkillType.None => null,
            ActiveSkillType.RangeAttack => ActiveSkillRangeAttack,
            ActiveSkillType.Schild => ActiveSkillShield,
            ActiveSkillType.Split => ActiveSkillSplit,
            ActiveSkillType.Dragon => ActiveSkillDragon,
            ActiveSkillType.Sword => ActiveSkillSword,
            ActiveSkillType.Speed => ActiveSkillSpeed,
            var skillType => throw new ArgumentOutOfRangeException(nameof(skillType), skillType, "no card wakes it"),
        };
        if (skill is not null)
        {
            skill.InitSkillData(skillData);
            if (!activeSkills.Contains(skill))
                activeSkills.Add(skill);
        }
        UpdateSwarmBottomSprites();
    }

    public void InitHeroSkill(Hero.HeroIds heroID, ActiveSkillData skillData)
    {
        skillHero = heroID switch
        {
            Hero.HeroIds.Vikings_Nurgrim => Object.Add<ActiveHeroSkillWildStrike>(),
            Hero.HeroIds.Vikings_Mjoelnar => Object.Add<ActiveHeroSkillLightningStrike>(),
            Hero.HeroIds.Vikings_Bjoern => Object.Add<ActiveHeroSkillProtectiveShield>(),
            Hero.HeroIds.Vikings_Voodoo => Object.Add<ActiveHeroSkillPoisonCloud>(),
            Hero.HeroIds.Vikings_Teleporter => Object.Add<ActiveHeroSkillTeleport>(),
            Hero.HeroIds.Vikings_TerrorGoat => Object.Add<ActiveHeroSkillTerrorGoat>(),
            _ => skillHero,
        };
        if (!skillHero.Exists())
        {
            DebugController.LogError($"Error: active hero skill for hero with id: {(int)heroID} not implemented!");
            return;
        }
        skillHero.InitSkillData(skillData);
        bool isLent = heroID == Hero.HeroIds.Vikings_Teleporter && TutorialController.Instance.IsInTutorial;
        HeroStars = isLent ? StarsOfLentGoddess : skillData.Stars;
    }
}
