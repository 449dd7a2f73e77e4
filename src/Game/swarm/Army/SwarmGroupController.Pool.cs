namespace Marchwyn.SwarmLogic;

/// <summary>Swarms aren't destroyed during a match: they wait until the army needs them again.</summary>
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
        if (GetSwarmFromGroupPool() is not { } swarm)
            return;
        swarm.InitSwarm(unitValues, SwarmTarget, isActive: true);
        swarm.HasHero = hasHero;
        if (respawn)
        {
            LeadHeroTo(swarm);
            swarm.SetInvincible(GetInvincibleTimeForRespawn());
        }
        else
            swarm.UpdateCompleteBoidList();
    }

    /// <summary>Takes the waiting swarm with the lowest id.</summary>
    public SwarmController? GetSwarmFromGroupPool()
    {
        SwarmController? first = null;
        foreach (var swarm in swarmPool)
        {
            if (!swarm.Object.IsSelfActive && (first is null || swarm.GetSwarmId() < first.GetSwarmId()))
                first = swarm;
        }
        if (first is null)
            DebugController.LogWarning($"{Name} has no swarm left in its pool");
        RemoveSwarmFromGroupPool(first);
        return first;
    }

    /// <summary>Only finds it, waiting or on the island.</summary>
    public SwarmController? GetSwarmFromGroupPool(int swarmID)
    {
        foreach (var swarm in swarmPool)
        {
            if (swarm.GetSwarmId() == swarmID)
                return swarm;
        }
        foreach (var child in Object.Children)
        {
            if (child.IsActive && child.Get<SwarmController>() is { } swarm && swarm.GetSwarmId() == swarmID)
                return swarm;
        }
        return null;
    }

    /// <summary>Whoever takes it off the island removes it from the active swarms himself.</summary>
    public void AddSwarmToGroupPool(SwarmController swarm)
    {
        swarmPool.Add(swarm);
        swarm.Object.SetActive(false);
        if (SwarmsController.Instance.Exists())
            SwarmsController.Instance.RemoveDestroyedSwarmFromStayAwayList(swarm);
    }

    public void RemoveSwarmFromGroupPool(SwarmController? swarm)
    {
        if (swarm is null)
            return;
        swarm.Object.SetActive(true);
        swarmPool.Remove(swarm);
        if (!swarms.Contains(swarm))
            swarms.Add(swarm);
    }

    // soldiers that are put aside for the swarm with this id
    public void AddGroupPoolBoids(int swarmID, Boid boid)
    {
        if (!tmpPoolBoids.TryGetValue(swarmID, out var parked))
            tmpPoolBoids[swarmID] = parked = [];
        parked.Add(boid);
        boid.IsCurrentlyInBoidPool = true;
        boid.Object.SetActive(false);
    }

    public List<Boid>? GetGroupPoolBoids(int swarmID) => tmpPoolBoids.GetValueOrDefault(swarmID);

    public void RemoveBoidsFromGroupPool(int swarmID) => tmpPoolBoids.Remove(swarmID);
}
