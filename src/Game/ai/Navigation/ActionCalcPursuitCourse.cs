/*
 * Heads for the point where InterceptTarget predicts the meeting with the target, and fails
 * without a living one.
 */
namespace Marchwyn.AI;

/// <summary>Aims at the point where the army, at its speed, can intercept the target.</summary>
public sealed class ActionCalcPursuitCourse : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (TargetSwarm.AliveOrNull() is not { } target)
            return false;
        // With a zero interceptor velocity, the prediction depends on the army's speed but not on
        // its current direction.
        var interceptPoint = InterceptTarget.FirstOrderIntercept(
            army.GetGroupCenter(),
            Vector3.Zero,
            army.GetAverangeSwarmSpeed(),
            target.GetSwarmPosition(),
            target.GetSwarmDirection() * target.SwarmSpeedPerSecond
        );
        // A fast target's predicted point can lie beyond the border, hence the clamp.
        MovementTargetPoint.Value = EnvironmentController.Instance.ClampPointToEnvironment(interceptPoint);
        return true;
    }
}
