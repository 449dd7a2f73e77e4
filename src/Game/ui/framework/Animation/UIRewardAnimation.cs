/*
 * Carries a reward icon along a four-point path to its counter. InitAnimation builds the path and
 * starts the tween after a short delay; when the tween ends, CompletePathTween raises OnArrived,
 * stops the particles and schedules DestroyFx. A flight of game points moves linearly, bulges more
 * and is sped up on the way by ChangeTimeScale. The delayed steps are scheduled by method name.
 */
namespace Marchwyn.UI;

/// <summary>A reward's icon that flies along a curve to its counter, and then destroys itself.</summary>
public sealed class UIRewardAnimation : Component
{
    private const float StartDelaySeconds = 0.45f;
    private const float DepthOffset = -20;
    private const float SpeedUpAfterSeconds = 1.5f;
    private const float SpeedUpFactor = 3.7f;
    private const float TrailFadeSeconds = 2;

    private Tween? pathTweener;

    public event Action? OnArrived;

    /// <summary>The rotation from the flight's direction to the side to which its curve bulges, in degrees.</summary>
    public Vector3 RotationVector { get; set; } = new(0, 0, -90);

    /// <summary>Flies from where the icon stands to a world position.</summary>
    public void InitAnimation(
        Vector3 endPosition,
        float rewardAnimationDuration,
        bool withDepthOffset,
        int rotationVectorFactor,
        bool isGamePointsAnimation
    )
    {
        Object.LocalScale = Vector3.One;
        var (start, end) = (Object.Position, endPosition);
        // Both ends get the same depth, so the whole curve stays in one plane.
        if (withDepthOffset)
            start.Z = end.Z = DepthOffset;
        var way = end - start;
        var radians = RotationVector * float.DegreesToRadians(rotationVectorFactor);
        // A zero way is passed on as it is, because normalizing it would give NaN. With the
        // default RotationVector and factor 1, a flight to the right (1, 0, 0) turns by -90
        // degrees to the side (0, -1, 0); factor -1 bulges up instead, and factor 0 leaves the
        // curve straight.
        var side = Vector3.Transform(
            way == Vector3.Zero ? way : Vector3.Normalize(way),
            Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z)
        );
        // Fractions of the way for the two middle points, and their distance to the side. From (0,
        // 0) to (100, 0) with side (0, -1), an ordinary reward passes (0, -2), (30, -10), (60,
        // -10) and (100, 0).
        var (near, far, bulge) = isGamePointsAnimation ? (0.25f, 0.65f, 35) : (0.3f, 0.6f, 10);
        // An earlier flight must not go on moving the same object.
        KillPathTween();
        pathTweener = Object
            .FollowPath(
                [start + 2 * side, start + near * way + bulge * side, start + far * way + bulge * side, end],
                rewardAnimationDuration
            )
            .Delay(StartDelaySeconds)
            .Ease(isGamePointsAnimation ? Ease.Linear : Ease.OutQuint)
            .OnEnd(CompletePathTween);
        // The time counts from this call and so includes the start delay: the speed-up comes about
        // 1.05 seconds into the movement.
        if (isGamePointsAnimation)
            CallLater(nameof(ChangeTimeScale), SpeedUpAfterSeconds);
    }

    /// <summary>Flies from a place in the icon's parent to a world position.</summary>
    [PublicAPI]
    public void InitAnimation(
        Vector3 localStartPosition,
        Vector3 endPosition,
        float rewardAnimationDuration,
        bool withDepthOffset,
        int rotationVectorFactor
    )
    {
        // The position must be set first, because the other overload takes the object's current
        // position as its start.
        Object.LocalPosition = localStartPosition with { Z = 0 };
        InitAnimation(endPosition, rewardAnimationDuration, withDepthOffset, rotationVectorFactor, false);
    }

    public void KillPathTween() => pathTweener?.Stop();

    public void CompletePathTween()
    {
        OnArrived?.Invoke();
        KillPathTween();
        foreach (var particles in Object.GetAllInChildren<ParticleSystem>())
            particles.IsEmitting = false;
        // The object outlives its arrival, so that particles already emitted can fade out.
        CallLater(nameof(DestroyFx), TrailFadeSeconds);
    }

    public void ChangeTimeScale() => pathTweener?.Speed = SpeedUpFactor;

    public void DestroyFx() => Object.Destroy();
}
