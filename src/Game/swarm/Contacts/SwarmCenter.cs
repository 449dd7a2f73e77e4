namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's centre object, which sizes its colliders and effects.</summary>
public sealed class SwarmCenter : Component
{
    private const float MinSize = 0.1f;

    /// <summary>Slightly up the screen, where the soldiers' feet are.</summary>
    private static readonly Vector3 Offset = new(0, 0, 0.65f);

    public delegate void OnUpdateSwarmColliderSizeHandler(int swarmId, float colliderSize);

    public static event OnUpdateSwarmColliderSizeHandler? OnUpdateSwarmColliderSize;

    /// <summary>Scaled to the swarm's size, it carries the colliders.</summary>
    public SceneObject ColliderSize { get; set; }
    public SceneObject FxSize { get; set; }

    public float GetSwarmRadius() => ColliderSize.LocalScale.X;

    [PublicAPI]
    public bool IsPlayerSwarm() => GetInParents<SwarmController>() is { } swarm && swarm.IsPlayerSwarm();

    public void UpdateColliderSize(float radius)
    {
        float size = Math.Max(MinSize, radius);
        FxSize.LocalScale = new Vector3(size);
        ColliderSize.LocalScale = new Vector3(size, 1, size);
        OnUpdateSwarmColliderSize?.Invoke(GetInParents<SwarmController>()?.GetSwarmId() ?? 0, size);
    }

    protected override void Enabled() => Object.LocalPosition = Offset;
}
