namespace Marchwyn.SwarmLogic;

/// <summary>Where swarms meet.</summary>
public sealed class SwarmCollider : Component, IContactEntered, IContactLeft
{
    private const float SecondsOff = 0.2f;

    private ContactShape myCollider;
    private float size;

    public SwarmController CurrentSwarmController { get; set; }

    /// <summary>
    /// Lets go of everybody for a moment: whoever still stands there then is met anew. Switched off rather than made
    /// small, because even a point would go on touching the circle on whose rim it lies.
    /// </summary>
    public void ReduceColliderTransformScale()
    {
        myCollider.IsEnabled = false;
        CancelCalls(nameof(ResetColliderTransformScale));
        CallLater(nameof(ResetColliderTransformScale), SecondsOff);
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

    protected override void Created() => myCollider = Object.Need<ContactShape>();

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

    /// <summary>Its protection is over: enemies that it still touches fight it now.</summary>
    private void HandleOnInvincibleSwarm(SwarmController swarm, bool isInvincible)
    {
        if (swarm == CurrentSwarmController && !isInvincible)
            ReduceColliderTransformScale();
    }

    /// <summary>Its level has changed: equals that it still touches may not be equals any more.</summary>
    private void HandleOnUpdateSwarmColliderSize(int swarmId, float colliderSize)
    {
        if (colliderSize == size || swarmId != CurrentSwarmController.GetSwarmId())
            return;
        size = colliderSize;
        ReduceColliderTransformScale();
    }
}
