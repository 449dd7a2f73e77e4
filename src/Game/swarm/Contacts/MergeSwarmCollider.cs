namespace Marchwyn.SwarmLogic;

/// <summary>Where swarms of one army meet, to become one.</summary>
public sealed partial class MergeSwarmCollider : Component
{
    public SwarmController CurrentSwarmController { get; set; }
}
