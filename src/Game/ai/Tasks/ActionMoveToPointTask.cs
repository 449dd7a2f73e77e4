namespace Marchwyn.AI;

/// <summary>Orders the army to a point, and runs until it arrives.</summary>
public sealed class ActionMoveToPointTask : TreeAction
{
    private Vector3 moveOrderPoint;

    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public float ArivalDistance { get; set; } = 5;

    protected override TreeResult Update()
    {
        if (!SwarmGroupController.Value.Exists())
            return TreeResult.Failure;
        var (army, point) = (SwarmGroupController.Value, MovementTargetPoint.Value);
        if (Vector3.Distance(army.GetGroupCenter(), point) <= ArivalDistance)
            return TreeResult.Success;
        // every order is a message to all players, so it is not repeated
        if (!point.ApproximatelyEquals(moveOrderPoint) && !Helpers.IsVectorNaN(point))
        {
            army.MoveToPoint(point);
            moveOrderPoint = point;
        }
        return TreeResult.Running;
    }
}
