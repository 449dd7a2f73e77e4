namespace Marchwyn.SwarmLogic;

/// <summary>Orders and movement queries, and the fixed step of the simulated and the drawn position.</summary>
public sealed partial class SwarmController : IMovementOwner
{
    private readonly SwarmMovement movement;
    private readonly SwarmInterpolation interpolation = new();
    private int updatePositionIn;

    /// <summary>A unit vector on the ground after every order.</summary>
    public Vector3 SwarmDirection
    {
        get => movement.Direction;
        set => movement.Direction = value;
    }

    /// <summary>The swarm is not walking.</summary>
    public bool SwarmAtTarget
    {
        get => movement.IsAtTarget;
        set => movement.IsAtTarget = value;
    }

    public bool CanMoveSwarm
    {
        get => movement.CanMove;
        set => movement.CanMove = value;
    }

    public float SwarmSpeedPerSecond => SwarmAtTarget ? 0 : movement.StepLength / Time.Step;

    /// <summary>It walks, and nothing such as the shore holds it up.</summary>
    public bool IsAdvancing => SwarmSpeedPerSecond > 0 && !movement.IsStuck;

    // what the swarm is pushed out of
    public List<SwarmController> StayAwayFromThisSwarms { get; } = [];
    public List<TerrorGoat> StayAwayFromThisTerrorGoats { get; } = [];
    public List<Obstacle> StayAwayFromThisObstacles { get; } = [];

    SpeedConditions IMovementOwner.SpeedConditions =>
        new(
            GetSwarmStrength(),
            IsAiming: currentSwarmState == SwarmState.RangeAttack,
            treeCover.TreeCount,
            ParentGroup.Exists() ? ParentGroup.SwarmSpeed : 1,
            HasPowerStar: CurrentSubSwarmState == SubSwarmState.PowerStar
        );

    public Vector3 GetSwarmPosition() => movement.Position;

    [PublicAPI]
    public void SetPosition(Vector3 position) => movement.Position = position;

    public Vector3 GetSwarmDirection() => SwarmDirection;

    /// <summary>The position after the given time at the present speed and direction.</summary>
    public Vector3 GetPredictedSwarmPosition(float seconds) =>
        movement.Position + SwarmDirection * SwarmSpeedPerSecond * seconds;

    public float GetRadius() => Balancing.Instance.SwarmRadius[GetSwarmStrength()];

    [PublicAPI]
    public float GetSwarmColliderSize() => SwarmCenter.GetSwarmRadius() + 3;

    /// <summary>Starts turning the drawn heading towards the swarm's direction.</summary>
    public void SetRotation() => movement.AimHeading();

    public Quaternion GetCurrentRotation() => SwarmCenterGo.Rotation;

    /// <summary>Walks towards the point, and on beyond it.</summary>
    public void MoveToPoint(Vector3 target)
    {
        if (Object.IsActive)
            movement.Order(target, isGathering: false);
    }

    [PublicAPI]
    public void MoveAiSwarmToPoint(Vector3 goal)
    {
        if (!isControlSwarm)
            MoveToPoint(goal);
    }

    /// <summary>Walks to the point and stops there.</summary>
    public void MoveToCenter(Vector3 tapPosition)
    {
        if (Object.IsActive)
            movement.Order(tapPosition with { Y = 0 }, isGathering: true);
    }

    public void MoveToGroupCenter(Vector3 tapPosition) => MoveToCenter(tapPosition);

    /// <summary>A burst forward, as after a split. Without a duration it lasts as long as the level allows.</summary>
    public void StartSpeedUp(float speedUpDuration, float speedUpFactor)
    {
        if (SwarmDirection.Length() < 0.1f)
            SwarmDirection = (-movement.Position).NormalizedOrZero();
        movement.StartBurst(speedUpDuration > 0 ? speedUpDuration : GetSpeedUpTime(), speedUpFactor);
        currentSwarmState = SwarmState.Split;
        SetAnimationToBoids(SwarmAnimation.Move, SwarmDirection);
    }

    public void StopSpeedUp() => movement.StopBurst();

    public float GetSpeedUpTime() => Balancing.Instance.SplitTime[GetSwarmStrength()];

    public void GetSlowedDown()
    {
        var balancing = Balancing.Instance;
        movement.StartSlowDown(balancing.SlowDownTimeOnRangeAttackHit, balancing.SlowDownFactorOnRangeAttackHit);
        OnSlowDown?.Invoke(this, true);
    }

    protected override void FixedStep()
    {
        movement.Step();
        CheckVisible();
        if (movement.Turn(SwarmCenterGo) && IsVisible)
            SwarmBottom.SetSwarmBottomRotation(SwarmCenterGo.LocalAngles);
        if (ParentGroup.Exists())
        {
            AvoidStrongerSwarms();
            movement.AvoidObstacles(StayAwayFromThisObstacles);
        }
        movement.StayInBounds();
        movement.EscapeObstacles(StayAwayFromThisObstacles);
        CountDownProtection();
        if (treeCover.TreeCount > 0)
            CheckTreeCover();
        if (IsHiddenInTrees || isRevealed)
            RevealToLocalPlayer();
        if (IsVisible)
            StepOnScreen();
        else
            StepOffScreen();
    }

    protected override void Frame()
    {
        if (!IsVisible)
            return;
        interpolation.DecayError(Time.Delta);
        Object.Position = interpolation.GetDrawnPosition(movement.Position);
    }

    /// <summary>Only the owner's client keeps a player's swarms together.</summary>
    Vector3 IMovementOwner.ClampToLeash(Vector3 position)
    {
        if (!isControlSwarm || !ParentGroup.Exists() || !view.IsMine)
            return position;
        var center = ParentGroup.GetGroupCenter();
        float leash = Balancing.Instance.MaxDistanceFromCenter[GetSwarmStrength(ParentGroup.GetGroupBoidCount())];
        position.X = Math.Clamp(position.X, center.X - leash, center.X + leash);
        position.Z = Math.Clamp(position.Z, center.Z - leash, center.Z + leash);
        return position;
    }

    void IMovementOwner.OnOrderStarted(Vector3 target)
    {
        if (swarmTarget.Exists())
            swarmTarget.Position = target;
        SetAnimationToBoids(SwarmAnimation.Move, SwarmDirection);
        if (IsVisible)
            Steering.StartOrder(movement.WalkingVelocity);
    }

    void IMovementOwner.OnArrived()
    {
        if (ParentGroup.Exists() && ParentGroup.GetSwarmCount() == 1)
            OnWholeSwarmGroupStopped?.Invoke(ParentGroup.GetGroupID());
        StopSpeedUp();
        SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
    }

    void IMovementOwner.OnBurstStopped()
    {
        if (currentSwarmState is not (SwarmState.TerrorGoat or SwarmState.GoldenGoat))
            currentSwarmState = SwarmState.Normal;
        if (ParentGroup.Exists())
            ParentGroup.IsSplitActive = false;
    }

    void IMovementOwner.OnSlowDownEnded() => OnSlowDown?.Invoke(this, false);

    void IMovementOwner.OnBorderHit(Vector3 normal) => ParentGroup.OrNull()?.HandleBorderCollision(normal);

    void IMovementOwner.OnObstacleHit(Obstacle obstacle) =>
        ParentGroup.OrNull()?.ReportObstacleCollision(this, obstacle);

    /// <summary>Gives way to swarms that have at least as many soldiers, or the power star.</summary>
    private void AvoidStrongerSwarms()
    {
        foreach (var other in StayAwayFromThisSwarms)
        {
            if (
                other.Exists()
                && other.Object.IsActive
                && (other.boidCount >= boidCount || other.CurrentSubSwarmState == SubSwarmState.PowerStar)
            )
                movement.AvoidSwarm(other.GetSwarmPosition(), other.GetRadius());
        }
    }

    private void StepOnScreen()
    {
        interpolation.RecordStep(movement.Displacement, movement.StepLength, movement.IsStuck);
        Steering.Velocity = interpolation.Velocity;
        boids.Step(SwarmCenter.GetSwarmRadius(), SwarmCenterGo.Forward);
    }

    /// <summary>Swarms off screen update their object's position only every few steps, one army a step.</summary>
    private void StepOffScreen()
    {
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        if (updatePositionIn < armies.Count && armies[updatePositionIn] == ParentGroup)
            Object.Position = movement.Position;
        updatePositionIn = (updatePositionIn < 1 ? armies.Count : updatePositionIn) - 1;
    }

    /// <summary>
    /// Applies a position from the network; over a short distance the drawn position follows smoothly.
    /// </summary>
    private void CorrectPosition(Vector3 position)
    {
        var offset = position - movement.Position;
        movement.Position = position;
        if (!IsVisible)
            return;
        interpolation.RecordCorrection(offset);
        if (!interpolation.IsErrorTooLarge)
            return;
        var jump = -interpolation.Error;
        interpolation.ClearError();
        Object.Position = interpolation.GetDrawnPosition(position);
        boids.Shift(jump);
    }

    /// <summary>Sets the simulated and the drawn position at once, at rest.</summary>
    private void Warp(Vector3 position)
    {
        movement.Warp(position);
        Object.Position = position;
        interpolation.Reset();
        Steering.Velocity = Vector2.Zero;
    }
}
