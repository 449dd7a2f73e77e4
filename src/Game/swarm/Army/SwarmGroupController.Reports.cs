/*
 * Turns fights and collisions into events for the bot's behaviour tree; an army without one
 * ignores them.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>What a bot hears of fights.</summary>
public sealed partial class SwarmGroupController
{
    /// <summary>How much a number of soldiers has changed, in percent.</summary>
    public static int CalcBoidCountDiff(int oldCount, int newCount) =>
        oldCount > 0 ? newCount * 100 / oldCount - 100 : newCount;

    /// <summary>
    /// From 40 soldiers to 30 is -25, a lost fight; no change is 0 and counts as won.
    /// </summary>
    public void ReportSwarmFightResult(SwarmController swarm, int oldCount, int newCount)
    {
        int change = CalcBoidCountDiff(oldCount, newCount);
        AiVision
            .OrNull()
            ?.MainAiBehaviorTree.OrNull()
            ?.SendEvent(change < 0 ? "OnLostSwarmFight" : "OnWonSwarmFight", change);
    }

    private void HandleOnArmyCollision(SwarmController swarm1, SwarmController swarm2, Vector3 contactPoint)
    {
        // Exactly one of the two must be ours; the event carries the other.
        bool isFirstOwn = swarm1.GetGroupId() == groupID;
        if (isFirstOwn != (swarm2.GetGroupId() == groupID))
            AiVision.OrNull()?.MainAiBehaviorTree.OrNull()?.SendEvent("OnSwarmCollision", isFirstOwn ? swarm2 : swarm1);
    }
}
