namespace Marchwyn.AI;

/// <summary>Whether the army can reach the other swarm within the time, if that keeps its course.</summary>
public sealed class CanCatch : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();
    public float Seconds { get; set; } = 4;

    protected override bool IsMet(SwarmGroupController army)
    {
        if (OtherSwarm.AliveOrNull() is not { } other)
            return false;
        float range = army.GetAverangeSwarmSpeed() * Seconds + army.GetWholeSwarmGroupRadius() + other.GetRadius();
        return Vector3.Distance(other.GetPredictedSwarmPosition(Seconds), army.GetGroupCenter()) < range;
    }
}
