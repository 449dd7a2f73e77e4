namespace Marchwyn.AI;

/// <summary>To where the target will be; straight at it once the army nearly faces it.</summary>
public sealed class ActionCalcInterceptionCourse : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedFloat LastTargetSpeed { get; set; } = new();
    public SharedVector3 LastTargetDirection { get; set; } = new();
    public float MaxAngleToWalkStraight { get; set; } = 25;

    protected override bool Act(SwarmGroupController army)
    {
        if (TargetSwarm.Living() is not { } target)
            return false;
        var (place, heading) = (target.GetSwarmPosition(), target.GetSwarmDirection());
        float speed = target.SwarmSpeedPerSecond;
        if (speed > 0 && !target.SwarmAtTarget && !AiVision.IsFacingEnemy(army, target, MaxAngleToWalkStraight))
        {
            float ownSpeed = army.GetAverangeSwarmSpeed();
            place = InterceptTarget.FirstOrderIntercept(
                army.GetGroupCenter(),
                army.GetSwarmDirection() * ownSpeed,
                ownSpeed,
                place,
                heading * speed
            );
        }
        LastTargetSpeed.Value = speed;
        LastTargetDirection.Value = heading;
        MovementTargetPoint.Value = place;
        return true;
    }
}
