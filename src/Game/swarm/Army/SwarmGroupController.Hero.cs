namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private Hero? hero;
    private Boid? groupHero;
    private SpriteRenderer? groupHeroSpriteRenderer;

    public Hero.HeroIds HeroId { get; private set; } = Hero.HeroIds.None;
    public int HeroStars { get; set; }

    /// <summary>The hero's effect that is in force.</summary>
    public Enums.EffectType CurrentActiveHeroEffectType { get; set; }

    /// <summary>The hero as he is drawn.</summary>
    public Boid? GetHero() => groupHero;

    public SpriteRenderer? GetHeroSpriteRenderer() => groupHeroSpriteRenderer;

    /// <summary>Takes him from the units; he appears when a swarm takes him along.</summary>
    public void InitGroupHero()
    {
        if (
            hero is null
            || !BoidPool.Instance.Exists()
            || PoolOf(HeroId) is not { } pool
            || BoidPool.Instance.GetPooledObject(pool) is not { } thing
        )
            return;
        thing.SetActive(true);
        thing.SetParent(Object);
        groupHero = thing.Get<Boid>();
        groupHeroSpriteRenderer = thing.Get<SpriteRenderer>();
        if (groupHeroSpriteRenderer is not null)
            groupHeroSpriteRenderer.Color = Color.White;
        (thing.Get<HeroContour>() ?? thing.Add<HeroContour>()).IsEnabled = IsMine();
        thing.SetActive(false);
    }

    public void SetGroupHero(bool active)
    {
        if (active)
        {
            InitGroupHero();
            return;
        }
        if (BoidPool.Instance.Exists())
            BoidPool.Instance.FreePooledObject(groupHero);
        groupHero = null;
        groupHeroSpriteRenderer = null;
    }

    /// <summary>The hero's swarm is gone: he goes with another one.</summary>
    public void TransferGroupHero()
    {
        if (swarms.FindLast(static swarm => swarm.Object.IsActive) is not { } swarm)
            return;
        swarm.HasHero = true;
        LeadHeroTo(swarm);
    }

    private void LeadHeroTo(SwarmController swarm)
    {
        if (groupHero.Exists())
            swarm.InitHero(groupHero);
        swarm.UpdateCompleteBoidList();
        if (groupHero.Exists())
            groupHero.Object.SetActive(swarm.IsVisible);
    }

    private static BoidPool.PoolType? PoolOf(Hero.HeroIds hero) =>
        hero switch
        {
            Hero.HeroIds.Vikings_Nurgrim => BoidPool.PoolType.Hero1,
            Hero.HeroIds.Vikings_Mjoelnar => BoidPool.PoolType.Hero2,
            Hero.HeroIds.Vikings_Bjoern => BoidPool.PoolType.Hero3,
            Hero.HeroIds.Vikings_Voodoo => BoidPool.PoolType.Hero5, // his pool came after the portal's
            Hero.HeroIds.Vikings_Teleporter => BoidPool.PoolType.Hero4,
            Hero.HeroIds.Vikings_TerrorGoat => BoidPool.PoolType.Hero6,
            _ => null,
        };
}
