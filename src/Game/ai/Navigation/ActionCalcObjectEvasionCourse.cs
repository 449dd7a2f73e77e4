/*
 * Replaces the movement target with a short step to the side when an obstacle lies on the way to
 * it. Execute measures from the swarm that collided, lets BlocksPath decide, saves the old target
 * and then writes the new one. It returns false, with the targets unchanged, when the path is free
 * or a collision parameter is missing.
 */
namespace Marchwyn.AI;

/// <summary>Sidesteps the obstacle that the army has collided with, when it blocks the path.</summary>
public sealed class ActionCalcObjectEvasionCourse : ArmyAction
{
    /// <summary>The length of the sidestep, in swarm radii.</summary>
    private const float SidestepRadii = 1.2f;

    public SharedObstacle Obstacle { get; set; } = new();
    public SharedSwarmController CollisionSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 PreviousMovementTargetPoint { get; set; } = new();

    /// <summary>
    /// Turns the vector by 90 degrees on the ground and drops Y: (1, 0, 0) becomes (0, 0, 1) if
    /// clockWise is true, else (0, 0, -1).
    /// </summary>
    public static Vector3 GetPerpendicularVector2D(Vector3 vector, bool clockWise) =>
        clockWise ? new Vector3(-vector.Z, 0, vector.X) : new Vector3(vector.Z, 0, -vector.X);

    protected override bool Execute(SwarmGroupController army)
    {
        if (CollisionSwarm.Value.OrNull() is not { } swarm || Obstacle.Value.OrNull() is not { } obstacle)
        {
            DebugController.LogWarning("Unable to calculate Obstacle Evasion Course, collision parameters are null!");
            return false;
        }
        var position = swarm.GetSwarmPosition();
        var target = MovementTargetPoint.Value;
        // The equality test must come first, because normalising a zero vector gives NaN.
        if (target == position || !BlocksPath(obstacle, position, Vector3.Normalize(target - position)))
            return false;
        // Saved before the sidestep overwrites it below.
        PreviousMovementTargetPoint.Value = target;
        var side = GetPerpendicularVector2D(Vector3.Normalize(obstacle.GetPosition() - position), true);
        // A swarm of radius 5 at the origin with the obstacle towards +X gets the target (0, 0,
        // 6).
        MovementTargetPoint.Value = position + side * swarm.GetRadius() * SidestepRadii;
        if (army.AiVision.OrNull() is { } vision)
            vision.IsDoingEvasiveMovement = true;
        return true;
    }

    /// <summary>Tests the path for the length of the obstacle's diameter.</summary>
    private static bool BlocksPath(Obstacle obstacle, Vector3 position, Vector3 heading)
    {
        float radius = obstacle.GetRadius();
        // Finds the point of the checked stretch that is nearest to the obstacle. With radius 5
        // and the obstacle 12 straight ahead, 12 is cut to 10, and the remaining 2 blocks the
        // path; at 16 ahead the remaining 6 does not. For an obstacle behind, the swarm's own
        // position is tested.
        float ahead = Math.Clamp(Vector3.Dot(obstacle.GetPosition() - position, heading), 0, 2 * radius);
        return Vector3.Distance(position + heading * ahead, obstacle.GetPosition()) <= radius;
    }
}
