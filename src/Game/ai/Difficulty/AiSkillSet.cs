namespace Marchwyn.AI;

/// <summary>How quick, exact and clever a bot is. Times are seconds.</summary>
public sealed class AiSkillSet
{
    public Vector2 ReactionTimeMinMax { get; set; } = new(0.25f, 0.75f);

    /// <summary>Error of the shooting distance, as a share of it.</summary>
    public float RangeAttackDistErrorFactor { get; set; } = 0.1f;

    /// <summary>How far beside the target it may aim.</summary>
    public float RangeAttackSpread { get; set; } = 10;

    public float SplitCooldown { get; set; } = 2.5f;
    public float RangeAttackCooldown { get; set; } = 4;
    public float HeroSkillCooldown { get; set; } = 4;
    public float PowerUpCooldown { get; set; } = 6;
    public float SkillCardCooldown { get; set; } = 6;
    public float ChangeSkillCardCooldown { get; set; } = 20;

    /// <summary>The chance to do the right thing.</summary>
    public float Smartness { get; set; } = 0.5f;

    /// <summary>It splits only above this level …</summary>
    public int SplitSwarmStrengthThreshold { get; set; } = 4;

    /// <summary>… and, while nobody threatens it, only when both halves stay stronger than all around.</summary>
    public bool OnlySplitIfBiggestAround { get; set; } = true;

    public float MinEnergyPercentLeftAfterSplit { get; set; } = 0.2f;
    public float PotionBuffUsageOnRespawnProbability { get; set; } = 0.5f;

    public AiSkillSet Clone() => (AiSkillSet)MemberwiseClone();
}
