namespace Marchwyn.SwarmLogic;

/// <summary>Boids that a splitting swarm sets aside for its new half, by swarm id.</summary>
internal sealed class ParkedBoids
{
    private readonly Dictionary<int, List<Boid>> tmpPoolBoids = [];

    public void Add(int swarmId, Boid boid)
    {
        if (!tmpPoolBoids.TryGetValue(swarmId, out var boids))
            tmpPoolBoids[swarmId] = boids = [];
        boids.Add(boid);
        boid.IsCurrentlyInBoidPool = true;
        boid.Object.SetActive(false);
    }

    public List<Boid>? Get(int swarmId) => tmpPoolBoids.GetValueOrDefault(swarmId);

    public void Remove(int swarmId) => tmpPoolBoids.Remove(swarmId);

    /// <summary>Returns the boids that no swarm has collected to the <see cref="BoidPool"/>.</summary>
    public void ReleaseAll()
    {
        foreach (var boids in tmpPoolBoids.Values)
        {
            foreach (var boid in boids)
                boid.DeactivateIn();
        }
        tmpPoolBoids.Clear();
    }
}
