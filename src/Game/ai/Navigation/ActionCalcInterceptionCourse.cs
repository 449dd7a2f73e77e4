/*
 * Leads a moving target through InterceptTarget, and otherwise aims at its current position. Each
 * successful run also records the target's speed and direction, whichever aim was chosen. Without
 * a living target it fails and leaves the shared values unchanged.
 */
namespace Marchwyn.AI;

/// <summary>Aims at the target's predicted position, or directly at the target once the army nearly faces it.</summary>
public sealed class ActionCalcInterceptionCourse : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedFloat LastTargetSpeed { get; set; } = new();
    public SharedVector3 LastTargetDirection { get; set; } = new();
    public float MaxAngleToWalkStraight { get; set; } = 25;

    protected override bool Execute(SwarmGroupController army)
    {
        if (TargetSwarm.AliveOrNull() is not { } target)
            return false;
        var (position, heading) = (target.GetSwarmPosition(), target.GetSwarmDirection());
        float speed = target.SwarmSpeedPerSecond;
        // There is nothing to predict for a target that stands still or has arrived, and an army
        // that already faces it within the angle goes straight for it.
        if (speed > 0 && !target.SwarmAtTarget && !AiVision.IsFacingEnemy(army, target, MaxAngleToWalkStraight))
        {
            float ownSpeed = army.GetAverangeSwarmSpeed();
            // The army's own motion is passed as well, so the prediction works with the target's
            // velocity relative to the army.
            position = InterceptTarget.FirstOrderIntercept(
                army.GetGroupCenter(),
                army.GetSwarmDirection() * ownSpeed,
                ownSpeed,
                position,
                heading * speed
            );
        }
        LastTargetSpeed.Value = speed;
        LastTargetDirection.Value = heading;
        MovementTargetPoint.Value = position;
        return true;
    }
}
