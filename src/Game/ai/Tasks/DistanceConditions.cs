namespace Marchwyn.AI;

/// <summary>A question about how far a swarm is; without one on the island it fails.</summary>
public abstract class DistanceCondition : ArmyCondition
{
    protected abstract SwarmController? Other { get; }

    protected abstract bool Holds(AiVision eyes, SwarmController other);

    protected sealed override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } eyes && Other is { } other && Holds(eyes, other);
}

public sealed class IsInAlertDistance : DistanceCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override SwarmController? Other => AiVision.Value.Exists() ? TargetSwarm.Living() : null;

    protected override bool Holds(AiVision eyes, SwarmController other) =>
        eyes.GetRealDistanceToEnemySwarm(other, true) <= eyes.GetAlertDistance();
}

public sealed class IsInDangerDistance : DistanceCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public float Factor { get; set; } = 1;

    /// <summary>Measures between the middles, not between the rims.</summary>
    public bool DistanceToBorder { get; set; }

    protected override SwarmController? Other => AiVision.Value.Exists() ? TargetSwarm.Living() : null;

    protected override bool Holds(AiVision eyes, SwarmController other) =>
        eyes.GetRealDistanceToEnemySwarm(other, DistanceToBorder) <= eyes.GetDangerDistance() * Factor;
}

public sealed class IsTargetWithinRange : DistanceCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();
    public AiVisualDistance DistanceType { get; set; }

    protected override SwarmController? Other => OtherSwarm.Living();

    protected override bool Holds(AiVision eyes, SwarmController other) =>
        eyes.GetRealDistanceToEnemySwarm(other, true) <= eyes.GetAiVisualDistance(DistanceType);
}

public sealed class IsDistanceBelow : DistanceCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();
    public float Value { get; set; }

    protected override SwarmController? Other => OtherSwarm.Living();

    protected override bool Holds(AiVision eyes, SwarmController other) =>
        eyes.GetRealDistanceToEnemySwarm(other, false) < Value;
}
