namespace Marchwyn.AI;

// The enemy swarms within sight range, including those hidden in trees: their distance and their danger.
public sealed partial class AiVision
{
    /// <summary>Entries are kept for reuse, because the same swarms enter and leave the range all the time.</summary>
    private readonly Dictionary<int, KnownEnemySwarm> seenEnemySwarms = [];

    /// <summary>By swarm id.</summary>
    public Dictionary<int, KnownEnemySwarm> KnownEnemySwarms { get; } = [];

    private static bool IgnoresEqualEnemies => Balancing.Instance.EqualStrongAiSwarmsIgnoreEachOther;

    public void ContactEntered(ContactShape other)
    {
        if (GetEnemySwarm(other) is { Object.IsActive: true } enemy)
            AddEnemySwarm(enemy);
    }

    public void ContactLeft(ContactShape other)
    {
        if (GetEnemySwarm(other) is { } enemy)
            RemoveEnemySwarm(enemy.GetSwarmId());
    }

    public void AddEnemySwarm(SwarmController enemySwarmController)
    {
        int id = enemySwarmController.GetSwarmId();
        if (KnownEnemySwarms.ContainsKey(id))
            return;
        if (!seenEnemySwarms.TryGetValue(id, out var enemy))
            seenEnemySwarms[id] = enemy = new KnownEnemySwarm { Id = id };
        (enemy.Swarm, enemy.Distance) = (enemySwarmController, 0);
        KnownEnemySwarms.Add(id, enemy);
    }

    public void RemoveEnemySwarm(int swarmId) => KnownEnemySwarms.Remove(swarmId);

    public float GetSquareMagnitudeToEnemySwarm(KnownEnemySwarm knownEnemySwarm) =>
        mySwarmGroupController.Exists()
            ? Vector3.DistanceSquared(knownEnemySwarm.Swarm.GetSwarmPosition(), mySwarmGroupController.GetGroupCenter())
            : float.PositiveInfinity;

    /// <summary>The distance from edge to edge; negative when they overlap.</summary>
    public float GetRealDistanceToEnemySwarm(KnownEnemySwarm knownEnemySwarm) =>
        GetRealDistanceToEnemySwarm(knownEnemySwarm.Swarm, false);

    public float GetRealDistanceToEnemySwarm(SwarmController enemySwarm, bool centerTocenter)
    {
        if (!mySwarmGroupController.Exists())
            return float.PositiveInfinity;
        float distance = Vector3.Distance(enemySwarm.GetSwarmPosition(), mySwarmGroupController.GetGroupCenter());
        return centerTocenter
            ? distance
            : distance - mySwarmGroupController.GetWholeSwarmGroupRadius() - enemySwarm.GetRadius();
    }

    /// <summary>
    /// Whether the bot would lose against the swarm. Unless onlyStrength is set, the swarm must also be within the
    /// alert distance.
    /// </summary>
    public bool IsEnemySwarmDangerous(SwarmController? enemySwarm, bool onlyStrength)
    {
        if (
            !enemySwarm.Exists()
            || !mySwarmGroupController.Exists()
            || enemySwarm.ParentGroup == mySwarmGroupController
            || enemySwarm.IsGoldenGoat
        )
            return false;
        int ownLevel = mySwarmGroupController.GetGroupStrength();
        bool hasPowerStar = mySwarmGroupController.CurrentPowerUpManager.HasPowerFistActive();
        if (enemySwarm.ParentGroup is { } otherArmy && otherArmy.CurrentPowerUpManager.HasPowerFistActive())
            return !hasPowerStar || otherArmy.GetGroupStrength() > ownLevel;
        if (hasPowerStar || ownLevel >= enemySwarm.GetSwarmStrength())
            return false;
        return onlyStrength || GetRealDistanceToEnemySwarm(enemySwarm, false) <= GetAlertDistance();
    }

    public bool IsEnemySwarmDangerous(KnownEnemySwarm? enemySwarm) => IsEnemySwarmDangerous(enemySwarm?.Swarm, false);

    public bool IsEqualStrong(SwarmController? enemySwarm) =>
        enemySwarm.Exists()
        && mySwarmGroupController.Exists()
        && enemySwarm.GetSwarmStrength() == mySwarmGroupController.GetGroupStrength();

    public bool IsEqualStrong(KnownEnemySwarm? enemySwarm) => IsEqualStrong(enemySwarm?.Swarm);

    /// <summary>Swarms of equal level cannot hurt each other, so bots ignore them.</summary>
    private bool IsIgnored(KnownEnemySwarm enemy) => IgnoresEqualEnemies && IsEqualStrong(enemy);

    private SwarmController? GetEnemySwarm(ContactShape shape) =>
        shape.Get<SwarmCollider>()?.CurrentSwarmController is { } swarm
        && mySwarmGroupController.Exists()
        && swarm.GetGroupId() != mySwarmGroupController.GetGroupID()
            ? swarm
            : null;

    private void HandleOnSwarmDestroyed(int swarmId, Vector3 origin) => RemoveEnemySwarm(swarmId);
}
