namespace Marchwyn.SwarmLogic;

/// <summary>Where swarms meet.</summary>
public sealed partial class SwarmCollider : Component, IContactEntered, IContactLeft
{
    public SwarmController CurrentSwarmController { get; set; }

    public void ContactEntered(ContactShape other)
    {
        if (SwarmsController.Instance.Exists() && other.Get<SwarmCollider>() is { } partner && partner.Object.IsActive)
            SwarmsController.Instance.StartSwarmCollision(this, partner);
    }

    public void ContactLeft(ContactShape other)
    {
        if (SwarmsController.Instance.Exists() && other.Get<SwarmCollider>() is { } partner)
            SwarmsController.Instance.StopSwarmCollision(this, partner);
    }

    protected override void Enabled() => Object.Tag = "Swarm";
}
