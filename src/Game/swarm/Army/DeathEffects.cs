/*
 * Takes effects from FXPool and hands them the dying swarm or the tombstone's place and colour;
 * when the pool gives nothing, that effect is skipped and the rest still happens.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>What every client shows where a swarm or an army has died.</summary>
internal static class DeathEffects
{
    public static void ShowSwarmDeath(SwarmController swarm, SwarmController.HitByType hitByType)
    {
        if (FXPool.Spawn(FXPool.PoolType.DeathCloudFx) is { } cloud)
            cloud.Position = swarm.GetSwarmPosition();
        if (hitByType != SwarmController.HitByType.None)
            FXPool.Spawn(FXPool.PoolType.DeathCycleFx)?.Get<DeathCycleFx>()?.Init(swarm);
        // Comes after Init, which thus receives the swarm before this call kills its boids.
        swarm.KillAllBoids();
    }

    public static void PlaceTombstone(Vector3 position, Color color, bool isLocalPlayer)
    {
        if (FXPool.Instance.GetPooledObject(FXPool.PoolType.TombStoneFx) is not { } tombstone)
            return;
        tombstone.Position = position;
        tombstone.SetActive(true);
        tombstone.Get<Tombstone>()?.Init(color, isLocalPlayer);
    }
}
