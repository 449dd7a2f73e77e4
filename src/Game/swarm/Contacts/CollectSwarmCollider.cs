namespace Marchwyn.SwarmLogic;

/// <summary>Finds what lies on the ground.</summary>
public sealed partial class CollectSwarmCollider : Component
{
    public SwarmController CurrentSwarmController { get; set; }
}
