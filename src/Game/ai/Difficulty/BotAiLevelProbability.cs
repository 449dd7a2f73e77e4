namespace Marchwyn.AI;

public sealed class BotAiLevelProbability
{
    public AiStrength Level { get; set; } = AiStrength.Easy;

    /// <summary>A share of 1.</summary>
    public float Probability { get; set; }
}
