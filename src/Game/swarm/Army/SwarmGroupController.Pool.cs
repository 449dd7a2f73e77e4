namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private readonly Dictionary<int, List<Boid>> tmpPoolBoids = [];

    /// <summary>The swarms on the island; the list itself.</summary>
    public List<SwarmController> GetSwarms() => swarms;

    /// <summary>The swarms that wait.</summary>
    public List<SwarmController> GetSwarmPool() => swarmPool;

    /// <summary>Brings a waiting swarm onto the island, after a split or a respawn.</summary>
    public void AddSwarm(UnitValues unitValues, bool hasHero, bool respawn)
    {
    }

    /// <summary>Takes the waiting swarm with the lowest id.</summary>
    public SwarmController? GetSwarmFromGroupPool() => null;

    /// <summary>Only finds it.</summary>
    public SwarmController? GetSwarmFromGroupPool(int swarmID) => null;

    public void AddSwarmToGroupPool(SwarmController swarm)
    {
    }

    public void RemoveSwarmFromGroupPool(SwarmController? swarm)
    {
    }

    // soldiers that are put aside for the swarm with this id
    public void AddGroupPoolBoids(int swarmID, Boid boid)
    {
    }

    public List<Boid>? GetGroupPoolBoids(int swarmID) => tmpPoolBoids.GetValueOrDefault(swarmID);

    public void RemoveBoidsFromGroupPool(int swarmID) => tmpPoolBoids.Remove(swarmID);
}
