namespace Marchwyn.AI;

// Queries over the known enemies. They skip swarms hidden in trees, unless they say otherwise.
public sealed partial class AiVision
{
    private const int MinGiantLevel = 6;

    private static readonly Comparison<KnownEnemySwarm> ByDistance = static (x, y) => x.Distance.CompareTo(y.Distance);

    private readonly List<KnownEnemySwarm> foundEnemies = [];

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
        var closest = new ClosestEnemyFinder(this);
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (
                IsInSight(enemy)
                && (!mustBeHuman || enemy.Swarm.IsPlayerSwarm())
                && IsEnemySwarmDangerous(enemy)
                && !IsIgnored(enemy)
            )
                closest.Consider(enemy);
        }
        return closest.Enemy;
    }

    public KnownEnemySwarm? GetClosestEnemySwarmInSight()
    {
        var closest = new ClosestEnemyFinder(this);
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (IsInSight(enemy) && !IsIgnored(enemy))
                closest.Consider(enemy);
        }
        return closest.Enemy;
    }

    /// <summary>A golden goat takes priority. A stronger swarm beyond the alert distance also counts as weak.</summary>
    public KnownEnemySwarm? GetClosestWeakEnemyInSight()
    {
        var closest = new ClosestEnemyFinder(this);
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (!IsInSight(enemy))
                continue;
            if (enemy.Swarm.IsGoldenGoat)
                return enemy;
            if (!IsEnemySwarmDangerous(enemy) && !IsIgnored(enemy))
                closest.Consider(enemy);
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

    /// <summary>Includes swarms hidden in trees.</summary>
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

    /// <summary>Whether an enemy is so large that only skills can bring it down.</summary>
    public bool IsGiantNear() =>
        GetBiggestKnownEnemySwarm() is { } enemy && enemy.Swarm.GetSwarmStrength() >= MinGiantLevel;

    /// <summary>The giant, unless it is hidden or can't be hurt now.</summary>
    public SwarmController? GetVulnerableGiant() =>
        IsGiantNear() && GetBiggestKnownEnemySwarm() is { } giant && IsInSight(giant) && !giant.Swarm.IsInvincible()
            ? giant.Swarm
            : null;

    /// <summary>The enemy at the smallest angle to the army's heading.</summary>
    public KnownEnemySwarm? GetBestFacingEnemySwarmInSign(float maxDistance, bool targetEqualStrongEnemies)
    {
        KnownEnemySwarm? best = null;
        float minAngle = float.PositiveInfinity;
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (
                !IsInSight(enemy)
                || GetRealDistanceToEnemySwarm(enemy) > maxDistance
                || (!targetEqualStrongEnemies && IsIgnored(enemy))
            )
                continue;
            float angle = GetAngleToEnemy(mySwarmGroupController!, enemy.Swarm); // no army: never in range
            if (angle < minAngle)
                (best, minAngle) = (enemy, angle);
        }
        return best;
    }

    /// <summary>All stronger enemies, nearest first. The next call reuses the list.</summary>
    public List<KnownEnemySwarm> GetAllDangerousEnemySwarms(AiVisualDistance distance)
    {
        foundEnemies.Clear();
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (!IsInSight(enemy) || !IsEnemySwarmDangerous(enemy.Swarm, true))
                continue;
            enemy.Distance = GetRealDistanceToEnemySwarm(enemy);
            if (enemy.Distance <= GetAiVisualDistance(distance))
                foundEnemies.Add(enemy);
        }
        foundEnemies.Sort(ByDistance);
        return foundEnemies;
    }

    /// <summary>Includes swarms hidden in trees; null when no enemy is known. The next call reuses the list.</summary>
    public List<KnownEnemySwarm>? GetDangerousEnemiesWithinRange(AiVisualDistance range)
    {
        if (KnownEnemySwarms.Count == 0)
            return null;
        foundEnemies.Clear();
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (IsEnemySwarmDangerous(enemy) && GetRealDistanceToEnemySwarm(enemy) <= GetAiVisualDistance(range))
                foundEnemies.Add(enemy);
        }
        return foundEnemies;
    }

    /// <summary>The enemies of any strength. The next call reuses the list.</summary>
    public List<KnownEnemySwarm> GetAllVisibleEnemySwarms()
    {
        foundEnemies.Clear();
        foreach (var enemy in KnownEnemySwarms.Values)
        {
            if (IsInSight(enemy))
                foundEnemies.Add(enemy);
        }
        return foundEnemies;
    }

    private static bool IsInSight(KnownEnemySwarm enemy) => enemy.Swarm.Exists() && !enemy.Swarm.IsHiddenInTrees;

    /// <summary>Keeps the nearest of the enemies it is given; the first wins a tie.</summary>
    private ref struct ClosestEnemyFinder(AiVision vision)
    {
        private float distance = float.PositiveInfinity;

        public KnownEnemySwarm? Enemy { get; private set; }

        public void Consider(KnownEnemySwarm enemy)
        {
            float next = vision.GetSquareMagnitudeToEnemySwarm(enemy);
            if (next < distance)
                (Enemy, distance) = (enemy, next);
        }
    }
}
