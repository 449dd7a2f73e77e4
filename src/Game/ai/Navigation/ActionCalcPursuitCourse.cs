namespace Marchwyn.AI;

/// <summary>Cuts the target's way off, as well as the army's speed allows.</summary>
public sealed class ActionCalcPursuitCourse : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Act(SwarmGroupController army)
    {
        if (TargetSwarm.Living() is not { } target)
            return false;
        var meeting = InterceptTarget.FirstOrderIntercept(
            army.GetGroupCenter(),
            Vector3.Zero,
            army.GetAverangeSwarmSpeed(),
            target.GetSwarmPosition(),
            target.GetSwarmDirection() * target.SwarmSpeedPerSecond
        );
        MovementTargetPoint.Value = EnvironmentController.Instance.ClampPointToEnvironment(meeting);
        return true;
    }
}
