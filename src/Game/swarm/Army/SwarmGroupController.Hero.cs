namespace Marchwyn.SwarmLogic;

// The army's hero and his skill.
public sealed partial class SwarmGroupController
{
    private readonly ArmyHero hero = new();

    public Hero.HeroIds HeroId => hero.Id;

    public int HeroStars
    {
        get => hero.Stars;
        set => hero.Stars = value;
    }

    public ActiveSkillData? HeroSkillData => hero.Skill.OrNull()?.GetActiveSkillData();

    // set by the hero skills
    public Enums.EffectType CurrentActiveHeroEffectType { get; set; }
    public TerrorGoat? GroupTerrorGoat { get; set; }

    /// <summary>The army stands, and its owner only leads the goat.</summary>
    public bool IsTerrorGoatOut => GroupTerrorGoat.OrNull() is { Object.IsSelfActive: true };

    public bool IsStillTeleporting { get; set; }

    public Boid? GetHero() => hero.Boid;

    [PublicAPI]
    public SpriteRenderer? GetHeroSpriteRenderer() => hero.Renderer;

    public ActiveSkill? GetActiveHeroSkill() => hero.Skill;

    /// <summary>A hero skill's type has the value of its hero's id.</summary>
    public Hero.HeroIds GetActiveHeroId() =>
        HeroSkillData is { } data && Enum.IsDefined((Hero.HeroIds)data.SkillType)
            ? (Hero.HeroIds)data.SkillType
            : Hero.HeroIds.None;

    public bool HasAiHeroSkill(SharedAiHeroSkill kind) => hero.HasSkill(kind.Value);

    public bool HasAiHeroSkill(AiVision.AiHeroSkill kind) => hero.HasSkill(kind);

    public void InitHeroSkill(Hero.HeroIds heroID, ActiveSkillData skillData) =>
        hero.InitSkill(Object, heroID, skillData);

    public void InitGroupHero() => hero.AcquireBoid(Object, isLocalPlayers: IsMine());

    public void SetGroupHero(bool active)
    {
        if (active)
            InitGroupHero();
        else
            hero.ReleaseBoid();
    }

    /// <summary>Moves the hero to another swarm after his own was removed.</summary>
    public void TransferGroupHero()
    {
        if (swarms.FindLast(static swarm => swarm.Object.IsActive) is not { } swarm)
            return;
        swarm.HasHero = true;
        hero.Join(swarm);
    }

    public bool CanUseHeroSkill(ActiveSkillType skill)
    {
        if (hero.Skill.Exists())
            return hero.Skill.CanUseSkill();
        DebugController.LogError("skillHero was null");
        return false;
    }

    /// <summary>The parameter is the target point of an aimed skill, or an order to the terror goat.</summary>
    public bool UseHeroSkill(object? param) => hero.Skill.Exists() && hero.Skill.UseSkill(param);

    /// <summary>Called by the hero's skill on each client on which it takes effect.</summary>
    internal void ReportHeroSkillUsed()
    {
        if (hero.Record is { } record)
            OnHeroSkillUsed?.Invoke(record, GetGroupCenter());
    }
}
