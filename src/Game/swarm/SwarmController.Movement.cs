namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private Vector3 lastPosition;
    private Vector3 currentPosition;
    private float newSwarmSpeed;
    private Vector2 movementLimitX;
    private Vector2 movementLimitZ;
    private Routine? moveToPointTask;
    private Routine? moveToCenterTask;

    /// <summary>A unit vector on the ground after every order.</summary>
    public Vector3 SwarmDirection { get; set; }

    /// <summary>It doesn't walk.</summary>
    public bool SwarmAtTarget { get; set; } = true;
    public bool CanMoveSwarm { get; set; }

    public float SwarmSpeedPerSecond => SwarmAtTarget ? 0 : newSwarmSpeed / Time.Step;

    public Vector3 GetSwarmPosition() => currentPosition;

    public Vector3 GetSwarmDirection() => SwarmDirection;

    public void SetPosition(Vector3 position) => currentPosition = position;

    /// <summary>Where it will be if it goes on like this.</summary>
    public Vector3 GetPredictedSwarmPosition(float seconds) => currentPosition + SwarmDirection * SwarmSpeedPerSecond * seconds;

    public float GetRadius() => Balancing.Instance.SwarmRadius[GetSwarmStrength()];

    public float GetSwarmColliderSize() => SwarmCenter.GetSwarmRadius() + 3;

    /// <summary>Walks towards the point, and on beyond it.</summary>
    public void MoveToPoint(Vector3 target)
    {
    }

    public void MoveAiSwarmToPoint(Vector3 goal)
    {
        if (!isControlSwarm)
            MoveToPoint(goal);
    }

    /// <summary>Walks to the point and stops there.</summary>
    public void MoveToGroupCenter(Vector3 tapPosition) => MoveToCenter(tapPosition);

    public void MoveToCenter(Vector3 tapPosition)
    {
    }
}
