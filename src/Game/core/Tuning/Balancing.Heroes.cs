namespace Marchwyn.Core;

public sealed partial class Balancing
{
    public bool IsNewHeroesEnabled { get; set; } = true;

    /// <summary>How long a summoned hero stays.</summary>
    public int HeroTimerDurationInMinutes { get; set; } = 5880;

    /// <summary>The lightning strike's radius.</summary>
    public float HeroAttackRadius { get; set; } = 3;
    public int HeroTeleporterAttackRadius { get; set; } = 25;

    public float HeroPoisonCloudTimeTillActive { get; set; } = 2.5f;
    public float HeroPoisonCloudSpawnFrequency { get; set; } = 1.5f;
    public int HeroPoisonCloudSpawnAmount { get; set; } = 3;

    /// <summary>The multiplier at three stars.</summary>
    public float HeroPoisonCloudSpawnAmountMultiplier { get; set; } = 1.5f;

    /// <summary>The damage to a swarm that the terror goat runs into.</summary>
    public int HeroTerrorGoatEnergyDamage { get; set; } = 15;
    public int HeroTerrorGoatHitSwarmScore { get; set; } = 20;
    public int HeroTerrorGoatBombRadius { get; set; } = 7;
    public int HeroTerrorGoatBombBoidDamage { get; set; } = 100;
    public int HeroTerrorGoatBombHitSwarmScore { get; set; } = 50;
}
