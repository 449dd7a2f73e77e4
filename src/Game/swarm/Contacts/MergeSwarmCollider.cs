namespace Marchwyn.SwarmLogic;

/// <summary>The collider with which swarms of one army merge.</summary>
public sealed class MergeSwarmCollider : Component, IContactStaying
{
    public SwarmController CurrentSwarmController { get; set; }

    public void ContactStaying(ContactShape other)
    {
        if (other.Get<MergeSwarmCollider>() is { } partner && partner.Object.IsActive)
            SwarmsController.Instance.FinishMerge(CurrentSwarmController, partner.CurrentSwarmController);
    }
}
