namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    /// <summary>The list itself: look, but don't change it.</summary>
    public List<SwarmGroupController> GetAllSwarmGroups() => swarmGroups;

    public SwarmGroupController? GetSwarmGroupByID(int groupId) => swarmGroups.Find(army => army.Exists() && army.GetGroupID() == groupId);

    public SwarmGroupController? GetGroupByID(int groupId) => GetSwarmGroupByID(groupId);

    /// <summary>Among the swarms on the island.</summary>
    public SwarmController? GetSwarmControllerOfSwarmId(int swarmId)
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists() && army.GetSwarms().Find(swarm => swarm.GetSwarmId() == swarmId) is { } found)
                return found;
        }
        return null;
    }

    public int GetPlayerSwarmDimension() => playerSwarmGroup.OrNull()?.GetSwarms().Sum(static swarm => swarm.BoidCount) ?? 0;

    public Vector3 GetPlayerSwarmCenterPosition() => playerSwarmGroup.OrNull()?.GetGroupCenter() ?? Vector3.Zero;

    public int GetPlayerSwarmCount() => playerSwarmGroup.OrNull()?.GetSwarmCount() ?? 0;

    public float GetBiggestSwarmOffset() => 0;
}
