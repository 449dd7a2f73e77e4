namespace Marchwyn.AI;

/// <summary>Whether the army would win against the other swarm now.</summary>
public sealed class CanBeat : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) =>
        OtherSwarm.AliveOrNull() is { } other
        && army.AiVision.OrNull() is { } vision
        && !vision.IsEnemySwarmDangerous(other, true)
        && !vision.IsEqualStrong(other);
}
