namespace Marchwyn.SwarmLogic;

/// <summary>The collider with which a swarm collects pickups.</summary>
public sealed class CollectSwarmCollider : Component
{
    public SwarmController CurrentSwarmController { get; set; }
}
