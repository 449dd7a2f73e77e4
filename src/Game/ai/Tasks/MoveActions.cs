namespace Marchwyn.AI;

// Every order is a message to all players, so a tree should give one only when something has changed.

/// <summary>Orders the army towards the point; it does not stop there.</summary>
public sealed class ActionMoveToPointOrder : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (Helpers.IsVectorNaN(MovementTargetPoint.Value))
            return false;
        army.MoveToPoint(MovementTargetPoint.Value);
        return true;
    }
}

/// <summary>Gathers the army at the point.</summary>
public sealed class ActionMoveToPointAndStopOrder : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (!MovementTargetPoint.Value.IsSet())
            return false;
        army.MoveToSwarmCenter(MovementTargetPoint.Value);
        return true;
    }
}

/// <summary>Gathers the army where it stands.</summary>
public sealed class ActionStopOrder : ArmyAction
{
    protected override bool Execute(SwarmGroupController army)
    {
        army.MoveToSwarmCenter(army.GetGroupCenter());
        return true;
    }
}

/// <summary>Restores the target that the army had before it evaded an obstacle.</summary>
public sealed class ActionGoBackOnTargetCourse : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();
    public SharedVector3 PreviousMovementTargetPoint { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute()
    {
        if (SwarmGroupController.Value.OrNull()?.AiVision.OrNull() is { } vision)
            vision.IsDoingEvasiveMovement = false;
        MovementTargetPoint.Value = PreviousMovementTargetPoint.Value;
        return true;
    }
}

/// <summary>Turns a standing army in response to the nearest enemy.</summary>
public sealed class ActionFaceNearestEnemyWhileStanding : ArmyAction
{
    private Vector3 lastFacingPoint;

    public SharedAiVision AiVision { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull() is not { } vision)
            return false;
        if (vision.GetClosestEnemySwarmInSight() is not { } enemy)
            return true;
        var center = army.GetGroupCenter();
        var point = center + (center - enemy.Swarm.GetSwarmPosition()) * vision.GetGroupRadius() / 2;
        if (point.ApproximatelyEquals(lastFacingPoint))
            return true;
        lastFacingPoint = point;
        army.MoveToSwarmCenter(point);
        return true;
    }
}
