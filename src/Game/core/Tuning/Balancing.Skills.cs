namespace Marchwyn.Core;

using System.ComponentModel.DataAnnotations;

public sealed partial class Balancing
{
    /// <summary>The cool-down between two orders.</summary>
    public float GlobalActionFreezeCoolDown { get; set; } = 2;

    /// <summary>Skill cards equipped for a battle.</summary>
    public int MaxActiveSkills { get; set; } = 2;

    public int MaxSkillHealth { get; set; } = 400;

    /// <summary>At or below this value a card prompts for repair.</summary>
    public int MinSkillHealthForRepair { get; set; } = 80;
    public int SkillHealthGainPerKill { get; set; } = 40;

    /// <summary>For low, medium and high health.</summary>
    [MinLength(3)]
    public Color[] SkillHealthTextColor { get; set; } =
    [new(1, 18 / 255f, 18 / 255f), new(1, 194 / 255f, 0), new(107 / 255f, 226 / 255f, 0)];

    // the price of a full repair, by stars
    public Reward SkillCard1StarRepairCosts { get; set; } = new(RewardType.Gold, 100, "");
    public Reward SkillCard2StarRepairCosts { get; set; } = new(RewardType.Gold, 200, "");
    public Reward SkillCard3StarRepairCosts { get; set; } = new(RewardType.Gold, 300, "");

    /// <summary>The arrows' impact radius; it grows by one step per army level.</summary>
    public float BaseRadius { get; set; } = 1;
    public float RadiusSteps { get; set; } = 0.5f;

    /// <summary>The arrows' flight time.</summary>
    public float RangeAttackDelay { get; set; } = 3;

    // speed divisors while aiming and after a hit, and the duration of the latter
    public float RangeAttackSlowDown { get; set; } = 2;
    public float SlowDownFactorOnRangeAttackHit { get; set; } = 5;
    public float SlowDownTimeOnRangeAttackHit { get; set; } = 2;

    public float SkillSwordAttackRadius { get; set; } = 15;

    // epic cards
    public float EpicDragonFireballSpreadAngle { get; set; } = 45;

    /// <summary>Damage of the two fireballs at the sides.</summary>
    public float EpicDragonFireballSpreadDamageFactor { get; set; } = 0.35f;
    public float EpicRangeAttackSpreadAngle { get; set; } = 45;
    public float EpicRangeAttackDistanceScale { get; set; } = 1;
    public float EpicSplitEnergyBallScaleFactor { get; set; } = 1;
    public float EpicSpeedConquerAccelerator { get; set; } = 2;
}
