namespace Marchwyn.SwarmLogic;

/// <summary>Where swarms meet.</summary>
public sealed partial class SwarmCollider : Component
{
    public SwarmController CurrentSwarmController { get; set; }
}
