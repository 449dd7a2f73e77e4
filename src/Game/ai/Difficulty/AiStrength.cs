/*
 * Ranks bot strengths upwards from VeryEasy; None comes last, so it compares as higher than
 * VeryHard.
 */
namespace Marchwyn.AI;

public enum AiStrength
{
    VeryEasy,
    Easy,
    Medium,
    Hard,
    VeryHard,
    None,
}
