namespace Marchwyn.SwarmLogic;

/// <summary>
/// How a swarm walks. Every client moves every swarm by the same rules, once a fixed step. An order gives a heading, not a
/// goal: the swarm walks on until something stops it; only a swarm that gathers arrives.
/// </summary>
public sealed partial class SwarmController
{
    private const float ArrivalDistance = 0.5f;

    private Vector3 lastPosition;
    private Vector3 currentPosition;
    private float newSwarmSpeed;
    private bool moveSwarmToCenter;
    private Vector3 orderedPoint;
    private Vector2 movementLimitX;
    private Vector2 movementLimitZ;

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
    public Vector3 GetPredictedSwarmPosition(float seconds) =>
        currentPosition + SwarmDirection * SwarmSpeedPerSecond * seconds;

    public float GetRadius() => Balancing.Instance.SwarmRadius[GetSwarmStrength()];

    public float GetSwarmColliderSize() => SwarmCenter.GetSwarmRadius() + 3;

    protected override void FixedStep()
    {
        TakeWaitingOrder();
        GetUnstuck();
        lastPosition = currentPosition;
        Walk();
        if (WholeSwarmCollider.IsVisible != IsVisible)
            ChangeVisible(!IsVisible);
        Turn();
        KeepAwayFromSwarms();
        KeepAwayFromObstacles();
        currentPosition = KeepOnField(currentPosition);
        CountDownProtection();
        if (IsVisible)
        {
            NoteDrawnStep();
            FindStumblingBlocks();
            MoveBoids();
        }
        else
            PlaceHidden();
    }

    private void Walk()
    {
        newSwarmSpeed = 0;
        if (
            moveSwarmToCenter
            && !SwarmAtTarget
            && !speedUp
            && Vector3.Distance(currentPosition, orderedPoint) < ArrivalDistance
        )
            Arrive();
        if (!CanMoveSwarm || SwarmAtTarget)
            return;
        newSwarmSpeed = NextStep();
        float step = newSwarmSpeed;
        if (moveSwarmToCenter && !speedUp)
            step = HeadForCenter(step);
        var next = currentPosition + SwarmDirection.NormalizedOrZero() * step;
        ReportBorder(next);
        currentPosition = KeepOnLeash(KeepOnField(next));
    }

    /// <summary>Nobody is pushed into the sea.</summary>
    private Vector3 KeepOnField(Vector3 place) =>
        new(
            Math.Clamp(place.X, movementLimitX.X, movementLimitX.Y),
            0,
            Math.Clamp(place.Z, movementLimitZ.X, movementLimitZ.Y)
        );

    /// <summary>Whoever was pushed off the way finds it again, and the last step ends at the point however fast the swarm is.</summary>
    private float HeadForCenter(float step)
    {
        var way = orderedPoint - currentPosition;
        float distance = way.Length();
        if (distance > ArrivalDistance && Vector3.Dot(way, SwarmDirection) < distance * 0.999f)
        {
            SwarmDirection = way / distance;
            SetRotation();
        }
        return Math.Min(step, distance);
    }

    private void Arrive()
    {
        SwarmAtTarget = true;
        if (ParentGroup.Exists() && ParentGroup.GetSwarmCount() == 1)
            OnWholeSwarmGroupStopped?.Invoke(view.OwnerActor);
        moveSwarmToCenter = false;
        StopSpeedUp();
        SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
    }

    private void ReportBorder(Vector3 place)
    {
        if (!EnvironmentController.Instance.Exists() || !ParentGroup.Exists())
            return;
        var normal = EnvironmentController.Instance.GetEnvironemtBorderCollisionNormal(place);
        if (normal != Vector3.Zero)
            ParentGroup.HandleBorderCollision(normal);
    }

    /// <summary>The swarms of a player stay together; his own client sees to it.</summary>
    private Vector3 KeepOnLeash(Vector3 place)
    {
        if (!isControlSwarm || !ParentGroup.Exists() || !view.IsMine)
            return place;
        var center = ParentGroup.GetGroupCenter();
        float leash = Balancing.Instance.MaxDistanceFromCenter[GetSwarmStrength(ParentGroup.GetGroupBoidCount())];
        place.X = Math.Clamp(place.X, center.X - leash, center.X + leash);
        place.Z = Math.Clamp(place.Z, center.Z - leash, center.Z + leash);
        return place;
    }
}
