namespace Marchwyn.SwarmLogic;

/// <summary>The collider with which swarms fight and push each other.</summary>
public sealed class SwarmCollider : Component, IContactEntered, IContactLeft
{
    private const float DisabledSeconds = 0.2f;

    private ContactShape myCollider;
    private float size;

    public SwarmController CurrentSwarmController { get; set; }

    /// <summary>
    /// Ends all contacts for a moment, so that lasting ones are reported again. The collider is disabled rather than
    /// shrunk, because even a point would go on touching a circle on whose rim it lies.
    /// </summary>
    public void ReduceColliderTransformScale()
    {
        myCollider.IsEnabled = false;
        CancelCalls(nameof(ResetColliderTransformScale));
        CallLater(nameof(ResetColliderTransformScale), DisabledSeconds);
    }

    public void ResetColliderTransformScale() => myCollider.IsEnabled = true;

    public void ContactEntered(ContactShape other)
    {
        if (other.Get<SwarmCollider>() is { } partner && partner.Object.IsActive)
            SwarmsController.Instance.StartSwarmCollision(this, partner);
    }

    public void ContactLeft(ContactShape other)
    {
        if (other.Get<SwarmCollider>() is { } partner)
            SwarmsController.Instance.StopSwarmCollision(this, partner);
    }

    protected override void Created() => myCollider = Object.GetRequired<ContactShape>();

    protected override void Enabled()
    {
        Object.Tag = "Swarm";
        CancelCalls(nameof(ResetColliderTransformScale));
        ResetColliderTransformScale();
        SwarmController.OnInvincibleSwarm += HandleOnInvincibleSwarm;
        SwarmCenter.OnUpdateSwarmColliderSize += HandleOnUpdateSwarmColliderSize;
    }

    protected override void Disabled()
    {
        SwarmController.OnInvincibleSwarm -= HandleOnInvincibleSwarm;
        SwarmCenter.OnUpdateSwarmColliderSize -= HandleOnUpdateSwarmColliderSize;
    }

    /// <summary>When invincibility ends, enemies still in contact must fight.</summary>
    private void HandleOnInvincibleSwarm(SwarmController swarm, bool isInvincible)
    {
        if (swarm == CurrentSwarmController && !isInvincible)
            ReduceColliderTransformScale();
    }

    /// <summary>After a level change, a draw with a swarm still in contact must be decided again.</summary>
    private void HandleOnUpdateSwarmColliderSize(int swarmId, float colliderSize)
    {
        if (colliderSize == size || swarmId != CurrentSwarmController.GetSwarmId())
            return;
        size = colliderSize;
        ReduceColliderTransformScale();
    }
}
