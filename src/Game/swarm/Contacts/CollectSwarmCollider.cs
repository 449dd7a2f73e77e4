namespace Marchwyn.SwarmLogic;

/// <summary>Finds what lies on the ground.</summary>
public sealed class CollectSwarmCollider : Component
{
    public SwarmController CurrentSwarmController { get; set; }
}
