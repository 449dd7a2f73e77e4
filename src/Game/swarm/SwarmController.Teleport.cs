/*
 * Moves a whole swarm to another point: TeleportToPoint halts it, then the routine waits, plays
 * the start animation, shifts swarm and boids at once and plays the end animation.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    public void TeleportToPoint(Vector3 target, float animationSpeed, float waitingTime)
    {
        SwarmAtTarget = true;
        SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
        SetRotation();
        StopSpeedUp();
        StartRoutine(Teleport(target, animationSpeed, waitingTime));
    }

    /// <summary>
    /// With waitingTime 1 and animationSpeed 0.5, which is used as seconds, the swarm moves 1.5 s
    /// after the start and idles at 2 s.
    /// </summary>
    private IEnumerator<Wait> Teleport(Vector3 target, float animationSpeed, float waitingTime)
    {
        SwarmFx.SetTeleporterStartFx(movement.Position);
        yield return Wait.Seconds(waitingTime);

        SetAnimationToBoids(SwarmAnimation.TeleportStart, SwarmDirection);
        SwarmFx.SetTeleporterEndFx(target);
        yield return Wait.Seconds(animationSpeed);

        if (swarmTarget.Exists())
            swarmTarget.Position = target;
        // Has to be taken before Warp, as the boids need the distance from the old position.
        var offset = target - movement.Position;
        Warp(target);
        ShiftBoids(offset);
        currentSwarmState = SwarmState.Normal;
        SetAnimationToBoids(SwarmAnimation.TeleportEnd, SwarmDirection);
        yield return Wait.Seconds(animationSpeed);

        SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
    }
}
