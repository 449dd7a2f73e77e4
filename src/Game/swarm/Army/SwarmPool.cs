namespace Marchwyn.SwarmLogic;

/// <summary>An army's inactive swarms, which a split or a respawn reuses.</summary>
internal sealed class SwarmPool
{
    public List<SwarmController> Swarms { get; } = new(4);

    public void Add(SwarmController swarm)
    {
        Swarms.Add(swarm);
        swarm.Object.SetActive(false);
    }

    /// <summary>Activates the swarm, whether it was pooled or not.</summary>
    public void Take(SwarmController swarm)
    {
        swarm.Object.SetActive(true);
        Swarms.Remove(swarm);
    }

    /// <summary>The inactive swarm with the lowest id, so that all clients pick the same one.</summary>
    public SwarmController? FindNext()
    {
        SwarmController? next = null;
        foreach (var swarm in Swarms)
        {
            if (!swarm.Object.IsSelfActive && (next is null || swarm.GetSwarmId() < next.GetSwarmId()))
                next = swarm;
        }
        return next;
    }
}
