/*
 * Keeps together what an army needs for its hero: the id, the record, the skill component on the
 * army's object and a pooled boid. InitSkill sets the id and adds the skill; AcquireBoid then uses
 * the id to choose the pool, and takes nothing while the record is missing. Join hands the boid to
 * a swarm and Hide switches it off, until ReleaseBoid returns it to the pool. A new hero needs a
 * case in InitSkill, HeroWith and PoolTypeOf.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>An army's hero: his record, his skill and the boid that shows him.</summary>
internal sealed class ArmyHero
{
    private const int TutorialTeleporterStars = 3;

    private ActiveSkill? skillHero;
    private Boid? groupHero;
    private SpriteRenderer? groupHeroSpriteRenderer;

    public Hero.HeroIds Id { get; set; } = Hero.HeroIds.None;

    /// <summary>The local player's own record, or a copy for any other army.</summary>
    public Hero? Record { get; set; }
    public int Stars { get; set; }
    public ActiveSkill? Skill => skillHero;
    public Boid? Boid => groupHero;
    public SpriteRenderer? Renderer => groupHeroSpriteRenderer;

    /// <summary>Adds the skill component of that hero to the army's object.</summary>
    public void InitSkill(SceneObject army, Hero.HeroIds heroId, ActiveSkillData skillData)
    {
        Id = heroId;
        // An id without a case leaves the skill as it was. On a first call that is null, which
        // leads to the error below, with Id already set and Stars unchanged.
        skillHero = heroId switch
        {
            Hero.HeroIds.Vikings_Nurgrim => army.Add<ActiveHeroSkillWildStrike>(),
            Hero.HeroIds.Vikings_Mjoelnar => army.Add<ActiveHeroSkillLightningStrike>(),
            Hero.HeroIds.Vikings_Bjoern => army.Add<ActiveHeroSkillProtectiveShield>(),
            Hero.HeroIds.Vikings_Voodoo => army.Add<ActiveHeroSkillPoisonCloud>(),
            Hero.HeroIds.Vikings_Teleporter => army.Add<ActiveHeroSkillTeleport>(),
            Hero.HeroIds.Vikings_TerrorGoat => army.Add<ActiveHeroSkillTerrorGoat>(),
            _ => skillHero,
        };
        if (!skillHero.Exists())
        {
            DebugController.LogError($"Error: active hero skill for hero with id: {(int)heroId} not implemented!");
            return;
        }
        // the values of another hero's record would mean something else to this skill
        if ((int)skillData.SkillType == (int)heroId)
            skillHero.InitSkillData(skillData);
        // In the tutorial the teleporter counts as having three stars, whatever his record says.
        // Only Stars is raised; the skill has already been given the data as it came.
        bool isTutorialHero = heroId == Hero.HeroIds.Vikings_Teleporter && TutorialController.Instance.IsInTutorial;
        Stars = isTutorialHero ? TutorialTeleporterStars : skillData.Stars;
    }

    /// <summary>
    /// The existence check matters for an army without a hero: its Id is None, which is also what
    /// HeroWith returns for an unlisted kind, so comparing ids alone would match.
    /// </summary>
    public bool HasSkill(AiVision.AiHeroSkill kind) => skillHero.Exists() && Id == HeroWith(kind);

    /// <summary>Takes the hero's boid from the pool. It stays hidden until it joins a swarm.</summary>
    public void AcquireBoid(SceneObject army, bool isLocalPlayers)
    {
        // The pool comes last in the condition, so no object is taken from it when the record or
        // the pool type is missing.
        if (
            Record is null
            || PoolTypeOf(Id) is not { } poolType
            || BoidPool.Instance.GetPooledObject(poolType) is not { } heroObject
        )
            return;
        heroObject.SetActive(true);
        heroObject.SetParent(army);
        groupHero = heroObject.Get<Boid>();
        groupHeroSpriteRenderer = heroObject.Get<SpriteRenderer>();
        // Pooled objects are reused, so a tint left from earlier use is replaced, and an outline
        // that is already there is kept rather than added twice.
        if (groupHeroSpriteRenderer is not null)
            groupHeroSpriteRenderer.Color = Color.White;
        (heroObject.Get<UnitOutline>() ?? heroObject.Add<UnitOutline>()).IsLocalPlayers = isLocalPlayers;
        heroObject.SetActive(false);
    }

    public void ReleaseBoid()
    {
        if (BoidPool.Instance.Exists())
            BoidPool.Instance.FreePooledObject(groupHero);
        // Cleared even when the pool is already gone, so that a later Join or Hide finds no boid.
        groupHero = null;
        groupHeroSpriteRenderer = null;
    }

    public void Join(SwarmController swarm)
    {
        // The hero goes in before the swarm updates its boid list. The update also runs for an
        // army that has no boid for its hero.
        if (groupHero.Exists())
            swarm.InitHero(groupHero);
        swarm.UpdateCompleteBoidList();
        // Visibility is read once, at this moment; a later change in the swarm does not reach the
        // boid through this method.
        if (groupHero.Exists())
            groupHero.Object.SetActive(swarm.IsVisible && !swarm.IsGoldenGoat);
    }

    public void Hide() => groupHero.OrNull()?.Object.SetActive(false);

    private static Hero.HeroIds HeroWith(AiVision.AiHeroSkill kind) =>
        kind switch
        {
            AiVision.AiHeroSkill.InstantRangeAttack => Hero.HeroIds.Vikings_Mjoelnar,
            AiVision.AiHeroSkill.Shield => Hero.HeroIds.Vikings_Bjoern,
            AiVision.AiHeroSkill.Charge => Hero.HeroIds.Vikings_Nurgrim,
            AiVision.AiHeroSkill.PoisonCloud => Hero.HeroIds.Vikings_Voodoo,
            AiVision.AiHeroSkill.TerrorGoat => Hero.HeroIds.Vikings_TerrorGoat,
            AiVision.AiHeroSkill.Teleport => Hero.HeroIds.Vikings_Teleporter,
            _ => Hero.HeroIds.None,
        };

    /// <summary>
    /// Null, for None or an unlisted hero, makes AcquireBoid return without a boid.
    /// </summary>
    private static BoidPool.PoolType? PoolTypeOf(Hero.HeroIds heroId) =>
        heroId switch
        {
            Hero.HeroIds.Vikings_Nurgrim => BoidPool.PoolType.Hero1,
            Hero.HeroIds.Vikings_Mjoelnar => BoidPool.PoolType.Hero2,
            Hero.HeroIds.Vikings_Bjoern => BoidPool.PoolType.Hero3,
            Hero.HeroIds.Vikings_Voodoo => BoidPool.PoolType.Hero5, // pools 4 and 5 are not in the order of the ids
            Hero.HeroIds.Vikings_Teleporter => BoidPool.PoolType.Hero4,
            Hero.HeroIds.Vikings_TerrorGoat => BoidPool.PoolType.Hero6,
            _ => null,
        };
}
