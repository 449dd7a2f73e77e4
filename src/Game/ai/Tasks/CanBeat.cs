namespace Marchwyn.AI;

/// <summary>Whether the army would win against the other one now.</summary>
public sealed class CanBeat : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        OtherSwarm.Living() is { } other
        && army.AiVision.OrNull() is { } eyes
        && !eyes.IsEnemySwarmDangerous(other, true)
        && !eyes.IsEqualStrong(other);
}
