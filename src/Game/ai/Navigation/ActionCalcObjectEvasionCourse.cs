namespace Marchwyn.AI;

/// <summary>A step aside, when something stands in the way that the army has just run into.</summary>
public sealed class ActionCalcObjectEvasionCourse : ArmyAction
{
    /// <summary>How far aside, in the swarm's radii.</summary>
    private const float Aside = 1.2f;

    public SharedObstacle Obstacle { get; set; } = new();
    public SharedSwarmController CollisionSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 PreviousMovementTargetPoint { get; set; } = new();

    public static Vector3 GetPerpendicularVector2D(Vector3 vector, bool clockWise) =>
        clockWise ? new Vector3(-vector.Z, 0, vector.X) : new Vector3(vector.Z, 0, -vector.X);

    protected override bool Act(SwarmGroupController army)
    {
        if (CollisionSwarm.Value.OrNull() is not { } swarm || Obstacle.Value.OrNull() is not { } obstacle)
        {
            DebugController.LogWarning("Unable to calculate Obstacle Evasion Course, collision parameters are null!");
            return false;
        }
        var place = swarm.GetSwarmPosition();
        var target = MovementTargetPoint.Value;
        if (target == place || !IsInTheWay(obstacle, place, Vector3.Normalize(target - place)))
            return false;
        PreviousMovementTargetPoint.Value = target;
        var side = GetPerpendicularVector2D(Vector3.Normalize(obstacle.GetPosition() - place), true);
        MovementTargetPoint.Value = place + side * swarm.GetRadius() * Aside;
        if (army.AiVision.OrNull() is { } eyes)
            eyes.IsDoingEvasiveMovement = true;
        return true;
    }

    /// <summary>Looks as far ahead as the obstacle is wide.</summary>
    private static bool IsInTheWay(Obstacle obstacle, Vector3 place, Vector3 heading)
    {
        float radius = obstacle.GetRadius();
        float ahead = Math.Clamp(Vector3.Dot(obstacle.GetPosition() - place, heading), 0, 2 * radius);
        return Vector3.Distance(place + heading * ahead, obstacle.GetPosition()) <= radius;
    }
}
