namespace Marchwyn.AI;

/// <summary>Whether the army could be at the other one before long, if that goes on as it does.</summary>
public sealed class CanCatch : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();
    public float Seconds { get; set; } = 4;

    protected override bool Holds(SwarmGroupController army)
    {
        if (OtherSwarm.Living() is not { } other)
            return false;
        float reach = army.GetAverangeSwarmSpeed() * Seconds + army.GetWholeSwarmGroupRadius() + other.GetRadius();
        return Vector3.Distance(other.GetPredictedSwarmPosition(Seconds), army.GetGroupCenter()) < reach;
    }
}
