/*
 * Answers questions about the armies in swarmGroups and about the player's own swarms. The
 * searches run through the list in order, skip armies that no longer exist and give null when
 * nothing matches. The player's figures come from playerSwarmGroup and fall back to zero without
 * it.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    /// <summary>The list itself: look, but don't change it.</summary>
    public List<SwarmGroupController> GetAllSwarmGroups() => swarmGroups;

    public SwarmGroupController? GetSwarmGroupByID(int groupId)
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists() && army.GetGroupID() == groupId)
                return army;
        }
        return null;
    }

    public SwarmGroupController? GetGroupByID(int groupId) => GetSwarmGroupByID(groupId);

    /// <summary>Among the swarms on the island.</summary>
    public SwarmController? GetSwarmControllerOfSwarmId(int swarmId)
    {
        foreach (var army in swarmGroups)
        {
            if (!army.Exists())
                continue;
            foreach (var swarm in army.GetSwarms())
            {
                if (swarm.GetSwarmId() == swarmId)
                    return swarm;
            }
        }
        return null;
    }

    public int GetPlayerSwarmDimension()
    {
        int soldiers = 0;
        foreach (var swarm in PlayersSwarms)
            soldiers += swarm.GetCurrentBoidCount();
        return soldiers;
    }

    public Vector3 GetPlayerSwarmCenterPosition() => playerSwarmGroup.OrNull()?.GetGroupCenter() ?? Vector3.Zero;

    public int GetPlayerSwarmCount() => PlayersSwarms.Count;

    /// <summary>How far the farthest swarm of the player is from the middle of his army.</summary>
    public float GetBiggestSwarmOffset()
    {
        // Measures positions only and leaves out the radii: swarms 3 and 7 away from the centre
        // give 7, and no swarms give 0.
        var center = GetPlayerSwarmCenterPosition();
        float farthest = 0;
        foreach (var swarm in PlayersSwarms)
            farthest = Math.Max(farthest, Vector3.Distance(swarm.GetSwarmPosition(), center));
        return farthest;
    }

    /// <summary>
    /// OrNull lets an army that is gone count like one that was never set, so both end in the empty
    /// list.
    /// </summary>
    private List<SwarmController> PlayersSwarms => playerSwarmGroup.OrNull()?.GetSwarms() ?? NoSwarms;
}
