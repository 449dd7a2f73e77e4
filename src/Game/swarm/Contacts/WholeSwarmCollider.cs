namespace Marchwyn.SwarmLogic;

/// <summary>The collider that taps, attacks and pickups hit; it also tells whether the swarm is on screen.</summary>
public sealed class WholeSwarmCollider : Component
{
    private Renderer? renderer;

    public SwarmController CurrentSwarmController { get; set; }

    /// <summary>A camera sees the swarm.</summary>
    public bool IsVisible => renderer is { IsInView: true };

    protected override void Created()
    {
        Object.Tag = "Swarm";
        renderer = Get<Renderer>();
    }
}
