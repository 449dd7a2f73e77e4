namespace Marchwyn.AI;

/// <summary>A condition on the distance to a swarm; fails unless that swarm is alive.</summary>
public abstract class DistanceCondition : ArmyCondition
{
    protected abstract SwarmController? Other { get; }

    protected abstract bool IsMet(AiVision vision, SwarmController other);

    protected sealed override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } vision && Other is { } other && IsMet(vision, other);
}

public sealed class IsInAlertDistance : DistanceCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override SwarmController? Other => AiVision.Value.Exists() ? TargetSwarm.AliveOrNull() : null;

    protected override bool IsMet(AiVision vision, SwarmController other) =>
        vision.GetRealDistanceToEnemySwarm(other, true) <= vision.GetAlertDistance();
}

public sealed class IsInDangerDistance : DistanceCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public float Factor { get; set; } = 1;

    /// <summary>Measures from centre to centre instead of from edge to edge.</summary>
    public bool DistanceToBorder { get; set; }

    protected override SwarmController? Other => AiVision.Value.Exists() ? TargetSwarm.AliveOrNull() : null;

    protected override bool IsMet(AiVision vision, SwarmController other) =>
        vision.GetRealDistanceToEnemySwarm(other, DistanceToBorder) <= vision.GetDangerDistance() * Factor;
}

public sealed class IsTargetWithinRange : DistanceCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();
    public AiVisualDistance DistanceType { get; set; }

    protected override SwarmController? Other => OtherSwarm.AliveOrNull();

    protected override bool IsMet(AiVision vision, SwarmController other) =>
        vision.GetRealDistanceToEnemySwarm(other, true) <= vision.GetAiVisualDistance(DistanceType);
}

public sealed class IsDistanceBelow : DistanceCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();
    public float Value { get; set; }

    protected override SwarmController? Other => OtherSwarm.AliveOrNull();

    protected override bool IsMet(AiVision vision, SwarmController other) =>
        vision.GetRealDistanceToEnemySwarm(other, false) < Value;
}
