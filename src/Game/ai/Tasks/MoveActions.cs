namespace Marchwyn.AI;

// Every order is a message to all players: a layout gives one only when something has changed.

/// <summary>Sends the army towards the point, and on beyond it.</summary>
public sealed class ActionMoveToPointOrder : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Act(SwarmGroupController army)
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

    protected override bool Act(SwarmGroupController army)
    {
        if (!MovementTargetPoint.Value.IsSet())
            return false;
        army.MoveToSwarmCenter(MovementTargetPoint.Value);
        return true;
    }
}

/// <summary>Back to where the army was going before it had to walk around something.</summary>
public sealed class ActionGoBackOnTargetCourse : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();
    public SharedVector3 PreviousMovementTargetPoint { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Act()
    {
        if (SwarmGroupController.Value.OrNull()?.AiVision.OrNull() is { } eyes)
            eyes.IsDoingEvasiveMovement = false;
        MovementTargetPoint.Value = PreviousMovementTargetPoint.Value;
        return true;
    }
}

/// <summary>Turns the army, which stands, about the nearest enemy.</summary>
public sealed class ActionFaceNearestEnemyWhileStanding : ArmyAction
{
    private Vector3 lastFacingPoint;

    public SharedAiVision AiVision { get; set; } = new();

    protected override bool Act(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull() is not { } eyes)
            return false;
        if (eyes.GetClosestEnemySwarmInSight() is not { } enemy)
            return true;
        var center = army.GetGroupCenter();
        var point = center + (center - enemy.Swarm.GetSwarmPosition()) * eyes.GetGroupRadius() / 2;
        if (point.IsAt(lastFacingPoint))
            return true;
        lastFacingPoint = point;
        army.MoveToSwarmCenter(point);
        return true;
    }
}
