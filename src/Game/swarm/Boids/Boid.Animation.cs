namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

public sealed partial class Boid
{
    /// <summary>When a catapult's arm has come up.</summary>
    private const float SecondsToFireball = 3 * PuppetAnimation.SecondsPerFrame;

    public AnimationCommand LastAnimationCommand { get; set; }

    public void SetAnimation(SwarmAnimation swarmAnimation, Vector3 moveToDirection, bool forceMoving)
    {
        LastAnimationCommand = new AnimationCommand(swarmAnimation, moveToDirection, forceMoving, IsSet: true);
        isAnimationCircleFinished = false;
        if ((CurrentBoidType == BoidType.Soldier && !IsActive) || !Object.IsActive || !CanPlay(swarmAnimation))
            return;
        MovementDirection = DirectionOf(moveToDirection);
        if (!BoidSpriteRenderer.Exists())
            return;
        if (swarmAnimation is SwarmAnimation.RangeAttack or SwarmAnimation.Fire && CurrentBoidType == BoidType.Catapult)
            CallLater(nameof(LaunchFireball), SecondsToFireball);
        PointBreath();
        // who still runs goes on running, and who stands may have to run already: legs follow the way, not the word
        if (!FollowsItsWay)
            Show(swarmAnimation, MovementDirection);
        else if (swarmAnimation == SwarmAnimation.Move && shownAnimation != SwarmAnimation.Move)
        {
            mayStandFrom = Time.Now + SecondsToGetGoing;
            Show(SwarmAnimation.Move, MovementDirection);
        }
    }

    public void Kill(Vector3 swarmDirection, float deactivateBoidInSeconds)
    {
        SetAnimation(SwarmAnimation.BoidDeath, swarmDirection, false);
        StayBehind();
        CallLater(nameof(DeactivateIn), deactivateBoidInSeconds);
    }

    /// <summary>Goes back into the pool.</summary>
    public void DeactivateIn()
    {
        CancelCalls();
        StandUp();
        if (BoidPool.Instance.Exists())
            BoidPool.Instance.FreePooledObject(this);
    }

    public void SetCollectSprite(int spriteId)
    {
        if (Table(BoidSpriteType.Collect) is { Length: > 0 } frames)
            BoidSpriteRenderer.Sprite = frames[0];
    }

    private bool CanPlay(SwarmAnimation animation) =>
        CurrentBoidType == BoidType.Dragon
            ? animation is not (SwarmAnimation.Fight or SwarmAnimation.RangeAttack)
            : animation != SwarmAnimation.Fire;

    private static Enums.Direction DirectionOf(Vector3 way)
    {
        if (way is { X: 0, Z: 0 })
            return Enums.Direction.Up;
        float angle = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        return Helpers.GetEightDirectionFromAngle(angle < 0 ? angle + 360 : angle);
    }
}
