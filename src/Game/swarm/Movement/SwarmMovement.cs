namespace Marchwyn.SwarmLogic;

/// <summary>
/// A swarm's simulated position and direction. Every client moves every swarm by these rules, once a fixed step. A move
/// order gives a heading, not a destination: the swarm walks on until something stops it. Only a gathering walk
/// arrives.
/// </summary>
internal sealed class SwarmMovement(IMovementOwner owner)
{
    private const float ArrivalDistance = 0.5f;

    /// <summary>Swarms and obstacles are circles that may overlap by this much.</summary>
    private const float AllowedOverlap = 1;

    // sliding along an obstacle: the minimum fraction of the speed, and the fraction below which a hit is head-on
    private const float MinSlideFraction = 0.7f;
    private const float HeadOnFraction = 0.05f;

    /// <summary>A swarm that covers less than this fraction of its step is stuck.</summary>
    private const float StuckFraction = 0.2f;
    private const float GiveUpSeconds = 0.6f;
    private const float RepathSeconds = 0.3f;
    private const float MinTargetClearance = 2;
    private const float MinDetourGain = 5;
    private const float ShoreArrivalDistance = 5;

    private readonly MovementSpeed speed = new();
    private readonly SwarmHeading heading = new();

    private Vector3 lastPosition;
    private Vector3 currentPosition;
    private float newSwarmSpeed;
    private Vector2 movementLimitX;
    private Vector2 movementLimitZ;

    private Vector3 target;
    private bool moveSwarmToCenter;

    /// <summary>An order given during a burst waits for its end; a later one replaces it.</summary>
    private (Vector3 Target, bool IsGathering)? pendingOrder;
    private float stuckSeconds;
    private bool isDetouring;

    public Vector3 Position
    {
        get => currentPosition;
        set => currentPosition = value;
    }

    public Vector3 Direction { get; set; }
    public bool IsAtTarget { get; set; } = true;
    public bool CanMove { get; set; }
    public bool IsStuck { get; private set; }

    /// <summary>The distance that the swarm tried to walk in the last step.</summary>
    public float StepLength => newSwarmSpeed;

    /// <summary>How it really moved in the last step, pushes included.</summary>
    public Vector3 Displacement => currentPosition - lastPosition;

    /// <summary>Units a second along its direction, if nothing is in the way.</summary>
    public Vector2 WalkingVelocity =>
        Helpers.Vector3ToVector2(Direction) * speed.GetWalkingSpeed(owner.SpeedConditions);

    /// <summary>Drops the orders, the burst and the slow-down that a pooled swarm may still have.</summary>
    public void Reset(bool isAtTarget)
    {
        IsAtTarget = isAtTarget;
        moveSwarmToCenter = isDetouring = false;
        pendingOrder = null;
        stuckSeconds = 0;
        speed.Reset();
    }

    /// <summary>The new half of a split swarm has the same target as the other one.</summary>
    public void ContinueOrderOf(SwarmMovement other) =>
        (target, isDetouring, pendingOrder) = (other.target, other.isDetouring, other.pendingOrder);

    /// <summary>Sets the position without counting it as movement.</summary>
    public void Warp(Vector3 position) => lastPosition = currentPosition = position;

    /// <summary>The size of the playfield, which is centred on the origin.</summary>
    public void SetBounds(Vector2 size)
    {
        var half = size / 2;
        movementLimitX = new Vector2(-half.X, half.X);
        movementLimitZ = new Vector2(-half.Y, half.Y);
    }

    public void Order(Vector3 point, bool isGathering)
    {
        if (!CanMove)
            return;
        pendingOrder = (point, isGathering);
        StartPendingOrder();
    }

    public void CancelPendingOrder() => pendingOrder = null;

    /// <summary>Ends a gathering walk here: its point is no target for what follows.</summary>
    public void CancelGathering()
    {
        IsAtTarget |= moveSwarmToCenter;
        moveSwarmToCenter = false;
    }

    public void StartBurst(float seconds, float factor)
    {
        speed.StartBurst(seconds, factor);
        // a swarm that stood has no target: it runs straight ahead, and around what is in its way
        if (IsAtTarget)
            target = NavigationMap.Current.FindFarPoint(currentPosition, Direction, owner.GetRadius());
        // a burst only runs down while the swarm walks, and no order starts before it has
        IsAtTarget = false;
    }

    public void StopBurst()
    {
        speed.StopBurst();
        owner.OnBurstStopped();
    }

    public void StartSlowDown(float seconds, float divisor) => speed.StartSlowDown(seconds, divisor);

    public void AimHeading() => heading.Aim(Direction, owner.BoidCount);

    /// <summary>Turns the object by one fixed step; false when it already has the heading.</summary>
    public bool Turn(SceneObject center)
    {
        if (!heading.IsTurning)
            return false;
        center.LocalRotation = heading.Step(center.Rotation);
        return true;
    }

    /// <summary>Walks one fixed step.</summary>
    public void Step()
    {
        StartPendingOrder();
        RecoverIfStuck();
        lastPosition = currentPosition;
        newSwarmSpeed = 0;
        if (IsFreeToGather && !IsAtTarget && Vector3.Distance(currentPosition, target) < ArrivalDistance)
            Arrive();
        if (CanMove && !IsAtTarget)
            Walk();
    }

    public void AvoidSwarm(Vector3 position, float radius) => PushOut(position, owner.GetRadius() + radius);

    public void AvoidObstacles(List<Obstacle> obstacles)
    {
        float radius = owner.GetRadius();
        foreach (var obstacle in obstacles)
        {
            if (!obstacle.Exists() || !PushOut(obstacle.GetPosition(), radius + obstacle.GetRadius()))
                continue;
            SlideAlong(obstacle.GetPosition());
            owner.OnObstacleHit(obstacle);
        }
    }

    /// <summary>Undoes pushes beyond the playfield's edge.</summary>
    public void StayInBounds() => currentPosition = ClampToBounds(currentPosition);

    /// <summary>
    /// A swarm that lands in a ridge is only pushed from one of its circles into the next, or against the border.
    /// This sets it down beside the ridge.
    /// </summary>
    public void EscapeObstacles(List<Obstacle> obstacles)
    {
        foreach (var obstacle in obstacles)
        {
            if (obstacle.Exists() && Vector3.Distance(currentPosition, obstacle.GetPosition()) < obstacle.GetRadius())
            {
                currentPosition = NavigationMap.Current.FindNearestFreePoint(currentPosition, owner.GetRadius());
                return;
            }
        }
    }

    private bool IsFreeToGather => moveSwarmToCenter && !speed.IsBursting;

    private void StartPendingOrder()
    {
        if (speed.IsBursting || pendingOrder is not { } order)
            return;
        pendingOrder = null;
        StopBurst();
        (target, moveSwarmToCenter) = order;
        Direction = (target - currentPosition).NormalizedOrZero();
        IsAtTarget = false;
        if (isDetouring)
            FindDetour();
        AimHeading();
        owner.OnOrderStarted(target);
    }

    private void Walk()
    {
        if (speed.TryEndSlowDown())
            owner.OnSlowDownEnded();
        newSwarmSpeed = speed.GetStepLength(owner.SpeedConditions);
        if (speed.TickBurst())
            StopBurst();
        float step = IsFreeToGather ? SteerToTarget(newSwarmSpeed) : newSwarmSpeed;
        var next = currentPosition + Direction.NormalizedOrZero() * step;
        ReportBorder(next);
        currentPosition = owner.ClampToLeash(ClampToBounds(next));
    }

    /// <summary>Corrects the course after a push, and shortens the last step so that it ends at the target.</summary>
    private float SteerToTarget(float step)
    {
        var offset = target - currentPosition;
        float distance = offset.Length();
        if (distance > ArrivalDistance && Vector3.Dot(offset, Direction) < distance * 0.999f)
        {
            Direction = offset / distance;
            AimHeading();
        }
        return Math.Min(step, distance);
    }

    private void Arrive()
    {
        IsAtTarget = true;
        moveSwarmToCenter = false;
        owner.OnArrived();
    }

    private void ReportBorder(Vector3 position)
    {
        var normal = EnvironmentController.Instance.GetEnvironemtBorderCollisionNormal(position);
        if (normal != Vector3.Zero)
            owner.OnBorderHit(normal);
    }

    private Vector3 ClampToBounds(Vector3 position) =>
        new(
            Math.Clamp(position.X, movementLimitX.X, movementLimitX.Y),
            0,
            Math.Clamp(position.Z, movementLimitZ.X, movementLimitZ.Y)
        );

    /// <summary>
    /// Moves straight away from the centre of another circle; false when they overlap no more than allowed.
    /// </summary>
    private bool PushOut(Vector3 center, float sumOfRadii)
    {
        float distance = sumOfRadii - AllowedOverlap;
        var offset = center - currentPosition;
        float squared = offset.LengthSquared();
        if (squared >= distance * distance)
            return false;
        // identical positions give no direction, but have to part as well
        var direction = squared == 0 ? Vector3.UnitX : Vector3.Normalize(offset);
        currentPosition -= direction * (distance - MathF.Sqrt(squared));
        return true;
    }

    private void SlideAlong(Vector3 center)
    {
        var normal = (currentPosition - center).NormalizedOrZero();
        var tangent = new Vector3(normal.Z, 0, -normal.X);
        float fraction = Vector3.Dot(Direction, tangent);
        bool isApproaching = newSwarmSpeed > 0 && Vector3.Dot(Direction, normal) < 0;
        if (isApproaching && Math.Abs(fraction) is > HeadOnFraction and < MinSlideFraction)
            currentPosition += tangent * (newSwarmSpeed * (MathF.CopySign(MinSlideFraction, fraction) - fraction));
    }

    private void RecoverIfStuck()
    {
        IsStuck = !IsAtTarget && Vector3.Distance(currentPosition, lastPosition) < newSwarmSpeed * StuckFraction;
        stuckSeconds = IsStuck || isDetouring ? stuckSeconds + Time.Step : 0;
        if (stuckSeconds < (moveSwarmToCenter ? GiveUpSeconds : RepathSeconds))
            return;
        stuckSeconds = 0;
        // a gathering point that is blocked counts as reached
        if (moveSwarmToCenter)
            Arrive();
        else if (isDetouring || Vector3.Dot(target - currentPosition, Direction) > 0)
            FindDetour();
    }

    /// <summary>
    /// Heads for the next waypoint of a path to the target, or to the nearest place with room for the swarm. An obstacle is
    /// no place to go to, and a point in the sea only means the shore before it.
    /// </summary>
    private void FindDetour()
    {
        var map = NavigationMap.Current;
        float radius = owner.GetRadius();
        var goal = map.FitsAt(target, radius) ? target : map.FindNearestFreePoint(target, radius);
        bool hasRoom = map.FitsAt(target, MinTargetClearance);
        bool isWorthIt = !moveSwarmToCenter && (hasRoom || IsWayToShore(goal));
        if (!isWorthIt && !isDetouring)
            return;
        // at the shore it turns to the sea and stands: straight on, it would run along the coast
        var waypoint = isWorthIt ? map.FindNextWaypoint(currentPosition, goal, radius) : target;
        isDetouring = isWorthIt && (waypoint != goal || !hasRoom);
        Direction = (waypoint - currentPosition).NormalizedOrZero();
        AimHeading();
    }

    /// <summary>
    /// The target lies in the sea, and this place brings the swarm much closer to it. One that has slid past the place
    /// stays where it stands.
    /// </summary>
    private bool IsWayToShore(Vector3 place)
    {
        if (ClampToBounds(target) == target)
            return false;
        if (isDetouring)
            return Vector3.Distance(currentPosition, place) > ShoreArrivalDistance;
        float gain = Vector3.Distance(currentPosition, target) - Vector3.Distance(place, target);
        return gain > MinDetourGain && Vector3.Dot(place - currentPosition, Direction) > 0;
    }
}
