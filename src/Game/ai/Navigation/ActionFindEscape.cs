namespace Marchwyn.AI;

/// <summary>
/// Searches for an escape path of two legs that keeps clear of stronger enemies; the turn leads out of corners and past
/// slow armies. Smarter bots look farther ahead, the others end up at the border.
/// </summary>
public sealed class ActionFindEscape : ArmyAction
{
    private const int HeadingCount = 16,
        StepsPerLeg = 4;

    /// <summary>Enemies beyond this distance do not affect the score.</summary>
    private const float SafeDistance = 40;

    // score weights, relative to one unit of clearance at the worst point of the path
    private const float EndDistanceWeight = 0.4f,
        PathLengthWeight = 0.15f,
        HeadingWeight = 4;

    /// <summary>
    /// An enemy that heads for the army within this angle is pursuing it; any other roughly keeps its course.
    /// </summary>
    private const float PursuitAngle = 60,
        PasserbyApproachFactor = 0.3f;

    private static readonly Vector3[] Directions = [.. Enumerable.Range(0, HeadingCount).Select(DirectionAt)];

    private readonly List<Threat> threats = [];
    private readonly OwnBombs bombs = new();
    private float radius,
        legLength;

    public SharedVector3 Waypoint { get; set; } = new();

    /// <summary>The path length at the lowest and at the highest smartness.</summary>
    public Vector2 LookAheadRange { get; set; } = new(15, 120);

    protected override bool Execute(SwarmGroupController army)
    {
        if (army.AiVision.OrNull() is not { } vision)
            return false;
        radius = army.GetWholeSwarmGroupRadius();
        legLength = float.Lerp(LookAheadRange.X, LookAheadRange.Y, vision.BotDifficulty.SkillSet.Smartness) / 2;
        // anybody who touches the golden goat takes it
        CollectThreats(
            army,
            army.IsGoldenGoat
                ? vision.GetAllVisibleEnemySwarms()
                : vision.GetAllDangerousEnemySwarms(AiVisualDistance.Alert)
        );
        if (threats.Count == 0)
            return false;
        bombs.Find(army, 2 * legLength);
        var (position, heading) = (army.GetGroupCenter(), army.GetSwarmDirection());
        float best = float.NegativeInfinity;
        foreach (var direction in Directions)
        {
            float score = ScoreDirection(position, direction) + Vector3.Dot(direction, heading) * HeadingWeight;
            if (score <= best)
                continue;
            best = score;
            Waypoint.Value = position + direction * legLength;
        }
        return true;
    }

    private void CollectThreats(SwarmGroupController army, List<KnownEnemySwarm> enemies)
    {
        threats.Clear();
        foreach (var known in enemies)
        {
            var enemy = known.Swarm;
            float speedRatio = SpeedOf(enemy.GetSwarmStrength()) / SpeedOf(army.GetGroupStrength());
            bool isPursuing = AiVision.IsEnemyFacingMe(army, enemy, PursuitAngle);
            var velocity = isPursuing || enemy.SwarmAtTarget ? Vector3.Zero : enemy.GetSwarmDirection() * speedRatio;
            threats.Add(
                new Threat(
                    enemy.GetSwarmPosition(),
                    velocity,
                    isPursuing ? speedRatio : speedRatio * PasserbyApproachFactor,
                    radius + enemy.GetRadius()
                )
            );
        }
    }

    /// <summary>The best score of all paths whose first leg has this direction.</summary>
    private float ScoreDirection(Vector3 position, Vector3 direction)
    {
        float minClearance = SimulateLeg(position, direction, 0, out var turnPoint);
        float best = float.NegativeInfinity;
        foreach (var next in Directions)
        {
            float score =
                Math.Min(minClearance, SimulateLeg(turnPoint, next, legLength, out var end))
                + GetClearance(end, 2 * legLength) * EndDistanceWeight
                + (Vector3.Distance(position, turnPoint) + Vector3.Distance(turnPoint, end)) * PathLengthWeight;
            best = Math.Max(best, score);
        }
        return best;
    }

    /// <summary>The smallest clearance along this leg. The army stops where the leg is blocked.</summary>
    private float SimulateLeg(Vector3 from, Vector3 direction, float walked, out Vector3 end)
    {
        float freeDistance = bombs.GetFreeDistance(
            from,
            direction,
            NavigationMap.Current.GetFreeDistance(from, direction, legLength, radius)
        );
        float minClearance = SafeDistance;
        for (int step = 1; step <= StepsPerLeg; step++)
        {
            float travelled = legLength * step / StepsPerLeg;
            minClearance = Math.Min(
                minClearance,
                GetClearance(from + direction * Math.Min(travelled, freeDistance), walked + travelled)
            );
        }
        end = from + direction * freeDistance;
        return minClearance;
    }

    /// <summary>The gap to the nearest threat at this position, after the army has walked the given distance.</summary>
    private float GetClearance(Vector3 position, float walked)
    {
        float minDistance = SafeDistance;
        foreach (var threat in threats)
            minDistance = Math.Min(
                minDistance,
                Vector3.Distance(threat.Position + threat.Velocity * walked, position)
                    - threat.ContactDistance
                    - threat.ApproachSpeed * walked
            );
        return minDistance;
    }

    private static float SpeedOf(int level) => Balancing.Instance.SwarmSpeedDependingOnSwarmStrength[level];

    private static Vector3 DirectionAt(int index)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * index / HeadingCount);
        return new Vector3(cos, 0, sin);
    }

    /// <summary>A stronger enemy. Its speeds are per unit of distance that the army walks.</summary>
    private readonly record struct Threat(
        Vector3 Position,
        Vector3 Velocity,
        float ApproachSpeed,
        float ContactDistance
    );
}
