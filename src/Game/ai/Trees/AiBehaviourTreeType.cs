/*
 * Selects the pool, template and room size for a bot's tree.
 */
namespace Marchwyn.AI;

public enum AiBehaviourTreeType
{
    MainAi,
    TutorialAi,
}
