namespace Marchwyn.AI;

// Queries over the known enemies. They skip swarms hidden in trees, unless they say otherwise.
public sealed partial class AiVision
{
    private static readonly Comparison<KnownEnemySwarm> ByDistance = static (x, y) => x.Distance.CompareTo(y.Distance);

    private readonly List<KnownEnemySwarm> dangerousEnemies = [];

    public int GetNumberOfVisibleEnemies()
    {
        int visible = 0;
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (IsInSight(enemy))
                visible++;
        }
        return visible;
    }

    public bool IsSwarmVisible(SwarmController targetSwarm) =>
        KnownEnemySwarms.TryGetValue(targetSwarm.GetSwarmId(), out var enemy) && IsInSight(enemy);

    public bool IsAnWeakEnemyVisible()
    {
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (IsInSight(enemy) && !IsEnemySwarmDangerous(enemy) && !IsIgnored(enemy))
                return true;
        }
        return false;
    }

    public KnownEnemySwarm? GetClosestMostDangerousEnemyInSight(bool mustBeHuman)
    {
        var closest = new Closest(this);
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (
                IsInSight(enemy)
                && (!mustBeHuman || enemy.Swarm.IsPlayerSwarm())
                && IsEnemySwarmDangerous(enemy)
                && !IsIgnored(enemy)
            )
                closest.Compare(enemy);
        }
        return closest.Enemy;
    }

    public KnownEnemySwarm? GetClosestEnemySwarmInSight()
    {
        var closest = new Closest(this);
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (IsInSight(enemy) && !IsIgnored(enemy))
                closest.Compare(enemy);
        }
        return closest.Enemy;
    }

    /// <summary>A golden goat before all others. Someone stronger who is far away counts as weak, too.</summary>
    public KnownEnemySwarm? GetClosestWeakEnemyInSight()
    {
        var closest = new Closest(this);
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (!IsInSight(enemy))
                continue;
            if (enemy.Swarm.IsGoldenGoat)
                return enemy;
            if (!IsEnemySwarmDangerous(enemy) && !IsIgnored(enemy))
                closest.Compare(enemy);
        }
        return closest.Enemy;
    }

    public SwarmController? GetClosestThreateningEnemy()
    {
        if (GetClosestMostDangerousEnemyInSight(false) is not { } enemy)
            return null;
        enemy.Distance = GetRealDistanceToEnemySwarm(enemy);
        return enemy.Distance <= GetAlertDistance() ? enemy.Swarm : null;
    }

    /// <summary>Hidden ones, too.</summary>
    public KnownEnemySwarm? GetBiggestKnownEnemySwarm()
    {
        KnownEnemySwarm? biggest = null;
        int level = 0;
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (enemy.Swarm.Exists() && enemy.Swarm.GetSwarmStrength() > level)
                (biggest, level) = (enemy, enemy.Swarm.GetSwarmStrength());
        }
        return biggest;
    }

    /// <summary>The one straightest ahead.</summary>
    public KnownEnemySwarm? GetBestFacingEnemySwarmInSign(float maxDistance, bool targetEqualStrongEnemies)
    {
        KnownEnemySwarm? best = null;
        float smallest = float.PositiveInfinity;
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (
                !IsInSight(enemy)
                || GetRealDistanceToEnemySwarm(enemy) > maxDistance
                || (!targetEqualStrongEnemies && IsIgnored(enemy))
            )
                continue;
            float angle = GetAngleToEnemy(mySwarmGroupController!, enemy.Swarm); // without an army nobody is that near
            if (angle < smallest)
                (best, smallest) = (enemy, angle);
        }
        return best;
    }

    /// <summary>All who are stronger, the nearest first. The list is used again by the next call.</summary>
    public List<KnownEnemySwarm> GetAllDangerousEnemySwarms(AiVisualDistance distance)
    {
        dangerousEnemies.Clear();
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (!IsInSight(enemy) || !IsEnemySwarmDangerous(enemy.Swarm, true))
                continue;
            enemy.Distance = GetRealDistanceToEnemySwarm(enemy);
            if (enemy.Distance <= GetAiVisualDistance(distance))
                dangerousEnemies.Add(enemy);
        }
        dangerousEnemies.Sort(ByDistance);
        return dangerousEnemies;
    }

    private static bool IsInSight(KnownEnemySwarm enemy) => enemy.Swarm.Exists() && !enemy.Swarm.IsHiddenInTrees;

    /// <summary>The nearest of all that were compared; the first one where two are as near.</summary>
    private ref struct Closest(AiVision eyes)
    {
        private float distance = float.PositiveInfinity;

        public KnownEnemySwarm? Enemy { get; private set; }

        public void Compare(KnownEnemySwarm enemy)
        {
            float next = eyes.GetSquareMagnitudeToEnemySwarm(enemy);
            if (next < distance)
                (Enemy, distance) = (enemy, next);
        }
    }
}
