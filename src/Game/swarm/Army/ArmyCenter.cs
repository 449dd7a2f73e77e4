namespace Marchwyn.SwarmLogic;

/// <summary>The last computed centre of an army, and the child object that marks it.</summary>
internal sealed class ArmyCenter(SceneObject army)
{
    private SceneObject? groupCenterGo;
    private Vector3 groupCenter;

    public Vector3 Position
    {
        get => groupCenter;
        set
        {
            groupCenter = value;
            groupCenterGo ??= new SceneObject("GroupCenter", army);
            groupCenterGo.Position = value;
        }
    }

    /// <summary>
    /// The mean position of the swarms. Without swarms it is the origin, and the stored centre is kept.
    /// </summary>
    public Vector3 Update(List<SwarmController> swarms)
    {
        if (swarms.Count == 0)
            return Vector3.Zero;
        var sum = Vector3.Zero;
        foreach (var swarm in swarms)
            sum += swarm.GetSwarmPosition();
        return Position = sum / swarms.Count;
    }
}
