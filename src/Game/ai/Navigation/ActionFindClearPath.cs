namespace Marchwyn.AI;

/// <summary>
/// Steers towards the target: around obstacles and own bombs, along the border and past stronger enemies. The current
/// heading gets a bonus, so that the army doesn't oscillate between two equally good directions.
/// </summary>
public sealed class ActionFindClearPath : ArmyAction
{
    private const int HeadingCount = 24;

    // score weights, relative to the desired direction's weight of 1
    private const float FreeDistanceWeight = 1.5f,
        HeadingWeight = 0.25f,
        DangerWeight = 3;
    private const float DangerFalloffPower = 4;

    /// <summary>A dull bot walks this far before it decides again.</summary>
    private const float BombLookAhead = 60;

    private static readonly Vector2[] Rotations = [.. Enumerable.Range(0, HeadingCount).Select(RotationAt)];

    private readonly OwnBombs bombs = new();

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 Waypoint { get; set; } = new();

    /// <summary>The look-ahead distance for obstacles, borders and enemies.</summary>
    public float LookAhead { get; set; } = 30;

    /// <summary>False for an army that should meet stronger ones.</summary>
    public bool AvoidsEnemies { get; set; } = true;

    /// <summary>The point to walk towards now; null if the army stands on the target.</summary>
    public Vector3? FindWaypoint(SwarmGroupController army, Vector3 target)
    {
        var position = army.GetGroupCenter();
        float radius = army.GetWholeSwarmGroupRadius();
        var map = NavigationMap.Current;
        var desired = map.FindNextWaypoint(position, target, radius) - position;
        float range = Math.Min(LookAhead, desired.Length());
        if (range == 0)
            return null;
        desired = Vector3.Normalize(desired);
        var enemies = AvoidsEnemies ? army.AiVision.OrNull()?.GetAllDangerousEnemySwarms(AiVisualDistance.Alert) : null;
        bombs.Find(army, BombLookAhead);
        Vector3? waypoint = null;
        float best = float.NegativeInfinity;
        foreach (var rotation in Rotations)
        {
            var heading = new Vector3(
                desired.X * rotation.X - desired.Z * rotation.Y,
                0,
                desired.X * rotation.Y + desired.Z * rotation.X
            );
            float freeDistance = map.GetFreeDistance(position, heading, range, radius);
            float score =
                rotation.X
                + freeDistance / range * FreeDistanceWeight
                + Vector3.Dot(heading, army.GetSwarmDirection()) * HeadingWeight
                + bombs.GetFreeDistance(position, heading, BombLookAhead) / BombLookAhead * FreeDistanceWeight;
            if (enemies is not null)
                score -= DangerAt(position + heading * freeDistance, radius, enemies) * DangerWeight;
            if (score <= best)
                continue;
            best = score;
            waypoint = position + heading * LookAhead;
        }
        return waypoint;
    }

    protected override bool Execute(SwarmGroupController army)
    {
        if (FindWaypoint(army, MovementTargetPoint.Value) is not { } waypoint)
            return false;
        Waypoint.Value = waypoint;
        return true;
    }

    /// <summary>
    /// The danger at a position: 1 for each stronger enemy in contact, falling off steeply with distance.
    /// </summary>
    private static float DangerAt(Vector3 position, float radius, List<KnownEnemySwarm> enemies)
    {
        float danger = 0;
        foreach (var enemy in enemies)
        {
            float contactDistance = radius + enemy.Swarm.GetRadius();
            float distance = Math.Max(contactDistance, Vector3.Distance(enemy.Swarm.GetSwarmPosition(), position));
            danger += MathF.Pow(contactDistance / distance, DangerFalloffPower);
        }
        return danger;
    }

    private static Vector2 RotationAt(int index)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * index / HeadingCount);
        return new Vector2(cos, sin);
    }
}
