namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's access to the <see cref="BoidPool"/>, which may be unloaded before the arena is.</summary>
internal static class BoidPooling
{
    public static Boid? Rent(BoidPool.PoolType type) => BoidPool.Instance.GetPooledObject(type)?.Get<Boid>();

    /// <summary>Returns the boids and empties the list.</summary>
    public static void ReturnAll(List<Boid> boids)
    {
        if (!BoidPool.Instance.Exists())
            return;
        foreach (var boid in boids)
            boid.OrNull()?.DeactivateIn();
        boids.Clear();
    }
}
