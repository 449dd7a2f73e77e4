namespace Marchwyn.AI;

public sealed class IsAtTargetPosition : ArmyCondition
{
    private const float StopShare = 0.25f;

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public float Factor { get; set; } = 1;

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } eyes
        && Vector3.Distance(army.GetGroupCenter(), MovementTargetPoint.Value)
            < eyes.GetGroupRadius() * StopShare * Factor;
}

public sealed class IsOnCourseToTarget : ArmyCondition
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public float AnglePrecission { get; set; } = 10;

    protected override bool Holds(SwarmGroupController army) =>
        Marchwyn.AI.AiVision.AngleBetween(MovementTargetPoint.Value - army.GetGroupCenter(), army.GetSwarmDirection())
        < AnglePrecission;
}

/// <summary>Whether there is another target than the last time when the answer was yes.</summary>
public sealed class HasMovementTargetPointChanged : BotCondition
{
    private Vector3 lastMovementTarget;

    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Holds()
    {
        var point = MovementTargetPoint.Value;
        if (!point.IsSet() || point.IsAt(lastMovementTarget))
            return false;
        lastMovementTarget = point;
        return true;
    }
}

/// <summary>Whether the enemy moves otherwise than noted; then it is noted anew.</summary>
public sealed class HasTargetChangedDirection : BotCondition
{
    private const float SameSpeed = 0.1f;

    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedFloat LastTargetSpeed { get; set; } = new();
    public SharedVector3 LastTargetDirection { get; set; } = new();
    public SharedBool LastTargetIsMovingState { get; set; } = new();

    protected override bool Holds()
    {
        if (TargetSwarm.Living() is not { } target)
            return false;
        var (speed, heading, isMoving) = (
            target.SwarmSpeedPerSecond,
            target.GetSwarmDirection(),
            !target.SwarmAtTarget
        );
        if (
            Math.Abs(speed - LastTargetSpeed.Value) <= SameSpeed
            && heading.IsAt(LastTargetDirection.Value)
            && isMoving == LastTargetIsMovingState.Value
        )
            return false;
        (LastTargetSpeed.Value, LastTargetDirection.Value, LastTargetIsMovingState.Value) = (speed, heading, isMoving);
        return true;
    }
}

public sealed class IsPointInVisualRange : ArmyCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedVector3 TargetPoint { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        AiVision.Value.OrNull() is { } eyes
        && TargetPoint.Value.IsSet()
        && Vector3.Distance(army.GetGroupCenter(), TargetPoint.Value) <= eyes.GetVisibilityRange();
}

public sealed class IsSwarmMoving : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) => army.GetAverangeSwarmSpeed() > 0;
}

public sealed class IsGroupGathered : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) => army.GetSwarmCount() == 1;
}
