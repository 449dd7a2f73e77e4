namespace Marchwyn.SwarmLogic;

/// <summary>The middle of a swarm.</summary>
public sealed partial class SwarmCenter : Component
{
    public delegate void OnUpdateSwarmColliderSizeHandler(int swarmId, float colliderSize);

    public static event OnUpdateSwarmColliderSizeHandler? OnUpdateSwarmColliderSize;

    /// <summary>Scaled to the swarm's size, it carries the contact areas.</summary>
    public SceneObject ColliderSize { get; set; }
    public SceneObject FxSize { get; set; }

    public float GetSwarmRadius() => ColliderSize.LocalScale.X;

    public bool IsPlayerSwarm() => GetInParents<SwarmController>() is { } swarm && swarm.IsPlayerSwarm();

    public void UpdateColliderSize(float radius)
    {
    }
}
