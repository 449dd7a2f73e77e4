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

    public void InitGroupHero()
    {
    }

    public void SetGroupHero(bool active)
    {
    }

    /// <summary>The hero's swarm is gone: he goes with another one.</summary>
    public void TransferGroupHero()
    {
    }
}
