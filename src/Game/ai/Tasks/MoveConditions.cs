/*
 * Answers where an army stands and how it or its target moves, so that a tree can tell whether a
 * new order is needed. The position and course checks work from current values and keep no state.
 * The two change detectors remember what they last reported and update it only when they succeed.
 * Asking one therefore consumes the change: a second poll with the same input fails.
 */
namespace Marchwyn.AI;

public sealed class IsAtTargetPosition : ArmyCondition
{
    private const float ArrivalRadiusFactor = 0.25f;

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public float Factor { get; set; } = 1;

    /// <summary>
    /// With a group radius of 8 and a Factor of 1, the army has arrived once it is closer than 8 *
    /// 0.25 = 2; a Factor of 2 widens that to 4. Without a perception there is no radius, and the
    /// condition fails.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } vision
        && Vector3.Distance(army.GetGroupCenter(), MovementTargetPoint.Value)
            < vision.GetGroupRadius() * ArrivalRadiusFactor * Factor;
}

public sealed class IsOnCourseToTarget : ArmyCondition
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public float AnglePrecission { get; set; } = 10;

    /// <summary>
    /// Only the direction counts here, not the distance that is left.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        AiVision.AngleBetween(MovementTargetPoint.Value - army.GetGroupCenter(), army.GetSwarmDirection())
        < AnglePrecission;
}

/// <summary>Whether the target differs from the one at the last success.</summary>
public sealed class HasMovementTargetPointChanged : BotCondition
{
    private Vector3 lastMovementTarget;

    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool IsMet()
    {
        var point = MovementTargetPoint.Value;
        if (!point.IsSet() || point.ApproximatelyEquals(lastMovementTarget))
            return false;
        // Stored only on success, so small steps add up against the last reported point until they
        // count as a change.
        lastMovementTarget = point;
        return true;
    }
}

/// <summary>Whether the target's movement differs from the stored values, which are then updated.</summary>
public sealed class HasTargetChangedDirection : BotCondition
{
    private const float SpeedTolerance = 0.1f;

    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedFloat LastTargetSpeed { get; set; } = new();
    public SharedVector3 LastTargetDirection { get; set; } = new();
    public SharedBool LastTargetIsMovingState { get; set; } = new();

    protected override bool IsMet()
    {
        if (TargetSwarm.AliveOrNull() is not { } target)
            return false;
        var (speed, heading, isMoving) = (
            target.SwarmSpeedPerSecond,
            target.GetSwarmDirection(),
            !target.SwarmAtTarget
        );
        // One differing value is enough to report a change. The comparison is with the last
        // reported values, not the last poll: from a stored speed of 5.0, a poll at 5.06 fails,
        // and a later one at 5.12 succeeds.
        if (
            Math.Abs(speed - LastTargetSpeed.Value) <= SpeedTolerance
            && heading.ApproximatelyEquals(LastTargetDirection.Value)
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

    protected override bool IsMet(SwarmGroupController army) =>
        AiVision.Value.OrNull() is { } vision
        && TargetPoint.Value.IsSet()
        && Vector3.Distance(army.GetGroupCenter(), TargetPoint.Value) <= vision.GetVisibilityRange();
}

public sealed class IsSwarmMoving : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.GetAverangeSwarmSpeed() > 0;
}

public sealed class IsGroupGathered : ArmyCondition
{
    /// <summary>
    /// An army without swarms doesn't count as gathered, since the count must be exactly 1.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) => army.GetSwarmCount() == 1;
}
