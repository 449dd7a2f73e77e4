/*
 * Pairs a bot strength with its chance, which is 0 until set.
 */
namespace Marchwyn.AI;

public sealed class BotAiLevelProbability
{
    public AiStrength Level { get; set; } = AiStrength.Easy;

    /// <summary>From 0 to 1.</summary>
    public float Probability { get; set; }
}
