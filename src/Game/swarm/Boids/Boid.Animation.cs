namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>A boid's animations, with the catapult's fireball and the dragon's breath.</summary>
public sealed partial class Boid
{
    /// <summary>The catapult's arm is up after three frames.</summary>
    private const float FireballDelaySeconds = 3 * PuppetAnimation.SecondsPerFrame;

    /// <summary>Where the fireball leaves a catapult that faces right.</summary>
    private static readonly Vector3 FireballOffset = new(-3.39f, 8.58f, 8.07f);

    // between two strikes of a melee: the strike itself takes the first 0.7 s
    private const float MinStrikeSeconds = 0.8f;
    private const float MaxStrikeSeconds = 1.5f;

    private readonly BoidAnimator animator = new();

    /// <summary>When it will strike next, and until when it is in a melee at all.</summary>
    private float nextStrikeTime;
    private float meleeEndTime;
    private Vector2 meleeDirection;

    // while it cheers: whether it leaps even on the move, and whether this leap is its last
    private bool leapsOnTheRun;
    private bool isLastLeap;

    /// <summary>A requested animation; it is played again when the boid comes back on screen.</summary>
    public record struct AnimationCommand(
        SwarmAnimation SwarmAnimation,
        Vector3 MoveToDirection,
        bool ForceMoving,
        bool IsSet
    );

    public AnimationCommand LastAnimationCommand { get; set; }
    public Enums.Direction MovementDirection { get; private set; } = Enums.Direction.Right;

    public SpriteRenderer BoidSpriteRenderer
    {
        get => animator.Renderer;
        set => animator.Renderer = value;
    }

    /// <summary>The puppet whose frames it shows; none for boids that share the frames of their kind.</summary>
    public string? Puppet { get; set; }

    /// <summary>The idle animation pauses between its cycles.</summary>
    [PublicAPI]
    public bool PlayIdleLoopOnlyEachXSeconds
    {
        get => animator.PausesWhenIdle;
        set => animator.PausesWhenIdle = value;
    }

    [PublicAPI]
    public Vector2 IdleLoopWait
    {
        get => animator.IdlePauseRange;
        set => animator.IdlePauseRange = value;
    }

    /// <summary>A dragon's breath, and its anchors for facing up, right, down and left.</summary>
    public SceneObject? SpecialFx { get; set; }
    public List<SceneObject> FxHelpers { get; set; } = [];

    /// <summary>
    /// In a swarm, running and standing follow the boid's real velocity rather than the last command.
    /// </summary>
    private bool IsAnimatedByVelocity =>
        CurrentBoidType is not (BoidType.Goat or BoidType.GoldenGoat)
        && parentSwarm.Exists()
        && LastAnimationCommand.SwarmAnimation is SwarmAnimation.Idle or SwarmAnimation.Move or SwarmAnimation.Collect;

    private bool IsInMelee => Time.Now < meleeEndTime;

    internal static bool IsAttack(SwarmAnimation animation) =>
        animation is SwarmAnimation.Fight or SwarmAnimation.Fire or SwarmAnimation.RangeAttack;

    public void InitSprites() => animator.LoadTables(Puppet, CurrentBoidType, Id, isOwn);

    public void UpdatedAtlas() => InitSprites();

    public void ResetBone() => animator.ShowFirstFrame(BoidSpriteType.Idle);

    public void SetCollectSprite(int spriteId) => animator.ShowFirstFrame(BoidSpriteType.Collect);

    public void SetAnimation(SwarmAnimation swarmAnimation, Vector3 moveToDirection, bool forceMoving)
    {
        if (!CanPlay(swarmAnimation))
            return;
        LastAnimationCommand = new AnimationCommand(swarmAnimation, moveToDirection, forceMoving, IsSet: true);
        animator.IsCycleFinished = leapsOnTheRun = isLastLeap = false;
        if ((CurrentBoidType == BoidType.Soldier && !IsActive) || !Object.IsActive)
            return;
        MovementDirection = BoidAnimator.ToFacing(moveToDirection);
        if (!BoidSpriteRenderer.Exists())
            return;
        if (swarmAnimation is SwarmAnimation.RangeAttack or SwarmAnimation.Fire && CurrentBoidType == BoidType.Catapult)
            CallLater(nameof(LaunchFireball), FireballDelaySeconds);
        AimBreath();
        if (!IsAnimatedByVelocity)
            animator.Play(swarmAnimation, moveToDirection, CurrentBoidType == BoidType.Dragon);
        else if (swarmAnimation == SwarmAnimation.Move)
            animator.StartRunning(MovementDirection);
    }

    /// <param name="alsoRunning">Otherwise it only leaps while it stands.</param>
    public void Cheer(Vector3 direction, bool alsoRunning)
    {
        SetAnimation(SwarmAnimation.Collect, direction, false);
        leapsOnTheRun = alsoRunning;
    }

    /// <summary>It finishes its leap, so that a crowd doesn't stop in step.</summary>
    public void StopCheering()
    {
        isLastLeap = LastAnimationCommand.SwarmAnimation == SwarmAnimation.Collect;
        if (isLastLeap)
            animator.IsCycleFinished = false;
    }

    /// <summary>
    /// Asked once a fixed step while an enemy is within reach: strikes when it is time, and returns whether it did.
    /// </summary>
    public bool StrikeInMelee(Vector3 enemy)
    {
        if (CurrentBoidType is not (BoidType.Soldier or BoidType.Hero) || !IsAnimatedByVelocity)
            return false;
        var direction = (enemy - Object.Position) with { Y = 0 };
        meleeDirection = Helpers.Vector3ToVector2(direction.NormalizedOrZero());
        // soldiers who have just met the enemy don't all begin at once
        if (!IsInMelee)
            nextStrikeTime = Time.Now + RandomNumbers.Shared.Range(0, MinStrikeSeconds);
        meleeEndTime = Time.Now + MaxStrikeSeconds;
        if (Time.Now < nextStrikeTime)
            return false;
        nextStrikeTime = Time.Now + RandomNumbers.Shared.Range(MinStrikeSeconds, MaxStrikeSeconds);
        SetAnimation(SwarmAnimation.Fight, direction, false);
        return true;
    }

    public void LaunchFireball()
    {
        if (FXPool.Instance.GetPooledObject(FXPool.PoolType.FireballUp) is not { } fireball)
            return;
        bool isLeft = MovementDirection >= Enums.Direction.Down;
        fireball.LocalScale = Vector3.One;
        fireball.Position = Object.Position + (isLeft ? FireballOffset with { X = -FireballOffset.X } : FireballOffset);
        fireball.Rotation = Angles.ToRotation(new Vector3(0, isLeft ? 270 : 90, 0));
        fireball.SetActive(true);
    }

    private void ResetAnimation()
    {
        LastAnimationCommand = default;
        MovementDirection = Enums.Direction.Right;
        (nextStrikeTime, meleeEndTime, meleeDirection) = (0, 0, Vector2.Zero);
        leapsOnTheRun = isLastLeap = false;
        animator.Reset();
    }

    private bool CanPlay(SwarmAnimation animation) =>
        CurrentBoidType == BoidType.Dragon
            ? animation is not (SwarmAnimation.Fight or SwarmAnimation.RangeAttack)
            : animation != SwarmAnimation.Fire;

    private void UpdateAnimation(float seconds)
    {
        if (IsAnimatedByVelocity)
        {
            bool isCheering = LastAnimationCommand.SwarmAnimation == SwarmAnimation.Collect;
            // the last steps to its slot may lead in any direction; at rest a boid faces the way its swarm does
            var restDirection = parentSwarm is { SwarmAtTarget: true } ? parentSwarm.SwarmDirection : Vector3.Zero;
            animator.MatchVelocity(
                isCheering && leapsOnTheRun ? Vector2.Zero : motion.Velocity,
                isCheering ? SwarmAnimation.Collect : SwarmAnimation.Idle,
                restDirection,
                isShoved: IsInMelee
            );
        }
        animator.AddTime(seconds, motion.Velocity.Length());
        while (animator.TryAdvanceFrame())
        {
            if (animator.IsCycleFinished)
                EndCycle();
        }
    }

    /// <summary>Attacks and last leaps end after one cycle; all other animations loop.</summary>
    private void EndCycle()
    {
        var (animation, direction, forceMoving, _) = LastAnimationCommand;
        if (!isLastLeap && !IsAttack(animation))
            return;
        bool stands =
            isLastLeap
            || IsInMelee
            || (animation == SwarmAnimation.RangeAttack && parentSwarm is { SwarmAtTarget: true });
        SetAnimation(stands ? SwarmAnimation.Idle : SwarmAnimation.Move, direction, forceMoving);
    }

    private void AimBreath()
    {
        if (CurrentBoidType != BoidType.Dragon || !SpecialFx.Exists() || FxHelpers.Count < 4)
            return;
        int side = (int)MovementDirection / 90;
        SpecialFx.SetParent(FxHelpers[side], keepWorldPose: false);
        SpecialFx.LocalPosition = Vector3.Zero;
        SpecialFx.LocalAngles = new Vector3(0, side is 1 or 2 ? 180 : 0, 0);
    }
}
