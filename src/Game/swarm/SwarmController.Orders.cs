namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    // what was ordered during a burst waits for its end; the last word counts
    private Vector3? waitingPoint;
    private bool isWaitingToGather;

    /// <summary>Walks towards the point, and on beyond it.</summary>
    public void MoveToPoint(Vector3 target) => Order(target, isGathering: false);

    public void MoveAiSwarmToPoint(Vector3 goal)
    {
        if (!isControlSwarm)
            MoveToPoint(goal);
    }

    /// <summary>Walks to the point and stops there.</summary>
    public void MoveToGroupCenter(Vector3 tapPosition) => MoveToCenter(tapPosition);

    public void MoveToCenter(Vector3 tapPosition) => Order(tapPosition with { Y = 0 }, isGathering: true);

    private void Order(Vector3 point, bool isGathering)
    {
        if (!CanMoveSwarm || !Object.IsActive)
            return;
        waitingPoint = point;
        isWaitingToGather = isGathering;
        TakeWaitingOrder();
    }

    private void TakeWaitingOrder()
    {
        if (speedUp || waitingPoint is not { } point)
            return;
        waitingPoint = null;
        StopSpeedUp();
        moveSwarmToCenter = isWaitingToGather;
        orderedPoint = point;
        SwarmDirection = (point - currentPosition).NormalizedOrZero();
        if (swarmTarget.Exists())
            swarmTarget.Position = point;
        SwarmAtTarget = false;
        if (isGoingAround)
            GoAround();
        SetRotation();
        SetAnimationToBoids(SwarmAnimation.Move, SwarmDirection);
        StartDrawnSpeed();
    }
}
