namespace Marchwyn.AI;

/// <summary>Whom the bot knows: whoever came into its sight and has not left it, also while trees hide him.</summary>
public sealed partial class AiVision
{
    /// <summary>By their swarms' ids.</summary>
    public Dictionary<int, KnownEnemySwarm> KnownEnemySwarms { get; } = [];

    public void ContactEntered(ContactShape other)
    {
        if (EnemyIn(other) is { Object.IsActive: true } enemy)
            AddEnemySwarm(enemy);
    }

    public void ContactLeft(ContactShape other)
    {
        if (EnemyIn(other) is { } enemy)
            RemoveEnemySwarm(enemy.GetSwarmId());
    }

    public void AddEnemySwarm(SwarmController enemySwarmController)
    {
        int id = enemySwarmController.GetSwarmId();
        if (!KnownEnemySwarms.ContainsKey(id))
            KnownEnemySwarms.Add(id, new KnownEnemySwarm { Id = id, Swarm = enemySwarmController });
    }

    public void RemoveEnemySwarm(int swarmId) => KnownEnemySwarms.Remove(swarmId);

    public float GetSquareMagnitudeToEnemySwarm(KnownEnemySwarm knownEnemySwarm) =>
        mySwarmGroupController.Exists()
            ? Vector3.DistanceSquared(knownEnemySwarm.Swarm.GetSwarmPosition(), mySwarmGroupController.GetGroupCenter())
            : float.PositiveInfinity;

    /// <summary>From rim to rim; less than nothing where they overlap.</summary>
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

    private SwarmController? EnemyIn(ContactShape shape) =>
        shape.Get<SwarmCollider>()?.CurrentSwarmController is { } swarm
        && mySwarmGroupController.Exists()
        && swarm.GetGroupId() != mySwarmGroupController.GetGroupID()
            ? swarm
            : null;

    private void HandleOnSwarmDestroyed(int swarmId, Vector3 origin) => RemoveEnemySwarm(swarmId);
}
