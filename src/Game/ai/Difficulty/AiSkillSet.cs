namespace Marchwyn.AI;

/// <summary>A bot's reaction time, accuracy and smartness. Times are in seconds.</summary>
public sealed class AiSkillSet
{
    public Vector2 ReactionTimeMinMax { get; set; } = new(0.25f, 0.75f);

    /// <summary>The error of the shooting distance, as a fraction of it.</summary>
    public float RangeAttackDistErrorFactor { get; set; } = 0.1f;

    /// <summary>The maximum sideways aiming error.</summary>
    public float RangeAttackSpread { get; set; } = 10;

    public float SplitCooldown { get; set; } = 2.5f;
    public float RangeAttackCooldown { get; set; } = 4;
    public float HeroSkillCooldown { get; set; } = 4;
    public float PowerUpCooldown { get; set; } = 6;
    public float SkillCardCooldown { get; set; } = 6;
    public float ChangeSkillCardCooldown { get; set; } = 20;

    /// <summary>The probability of making the right decision.</summary>
    public float Smartness { get; set; } = 0.5f;

    /// <summary>The bot splits only above this level.</summary>
    public int SplitSwarmStrengthThreshold { get; set; } = 4;

    /// <summary>
    /// Unless it is threatened, the bot splits only when both halves stay stronger than all enemies nearby.
    /// </summary>
    public bool OnlySplitIfBiggestAround { get; set; } = true;

    public float MinEnergyPercentLeftAfterSplit { get; set; } = 0.2f;
    public float PotionBuffUsageOnRespawnProbability { get; set; } = 0.5f;

    public AiSkillSet Clone() => (AiSkillSet)MemberwiseClone();
}
