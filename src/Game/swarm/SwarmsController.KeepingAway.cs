/*
 * Keeps the StayAwayFromThisSwarms lists of swarms from different armies. KeepApart enters a pair
 * in both lists, StopSwarmCollision starts a delayed removal when contact ends, and that routine
 * clears both entries unless the two touch again.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Swarms that have met keep out of each other for a while longer.</summary>
public sealed partial class SwarmsController
{
    private const float SecondsApart = 5;

    public void StopSwarmCollision(SwarmCollider swarmCollider1, SwarmCollider swarmCollider2)
    {
        var (swarm1, swarm2) = (swarmCollider1.CurrentSwarmController, swarmCollider2.CurrentSwarmController);
        // One side is enough to check, since KeepApart enters a pair both ways.
        if (swarm1.StayAwayFromThisSwarms.Contains(swarm2))
            StartRoutine(RemoveStayAwayFromThisSwarm(swarm1, swarm2));
    }

    /// <summary>
    /// Clears the swarm from the lists of others; its own list is left alone.
    /// </summary>
    public void RemoveDestroyedSwarmFromStayAwayList(SwarmController swarm)
    {
        foreach (var army in swarmGroups)
        {
            if (!army.Exists())
                continue;
            foreach (var other in army.GetSwarms())
                other.StayAwayFromThisSwarms.Remove(swarm);
        }
    }

    private static void KeepApart(SwarmController swarm1, SwarmController swarm2)
    {
        // Swarms of one army are left out; they meet in FinishMerge instead.
        if (swarm1.GetGroupId() == swarm2.GetGroupId())
            return;
        if (!swarm1.StayAwayFromThisSwarms.Contains(swarm2))
            swarm1.StayAwayFromThisSwarms.Add(swarm2);
        if (!swarm2.StayAwayFromThisSwarms.Contains(swarm1))
            swarm2.StayAwayFromThisSwarms.Add(swarm1);
    }

    private static IEnumerator<Wait> RemoveStayAwayFromThisSwarm(SwarmController swarm1, SwarmController swarm2)
    {
        yield return Wait.Seconds(SecondsApart);

        // they may be at it again, and would walk through each other now: their next parting counts
        if (!swarm1.Exists() || !swarm2.Exists() || AreTouching(swarm1, swarm2))
            yield break;
        swarm1.StayAwayFromThisSwarms.Remove(swarm2);
        swarm2.StayAwayFromThisSwarms.Remove(swarm1);
    }

    /// <summary>
    /// Compares circles: radii 2 and 3 touch at distance 4, but not at exactly 5. An inactive swarm
    /// touches nothing.
    /// </summary>
    private static bool AreTouching(SwarmController swarm1, SwarmController swarm2) =>
        swarm1.Object.IsActive
        && swarm2.Object.IsActive
        && Vector3.Distance(swarm1.GetSwarmPosition(), swarm2.GetSwarmPosition())
            < swarm1.GetRadius() + swarm2.GetRadius();
}
