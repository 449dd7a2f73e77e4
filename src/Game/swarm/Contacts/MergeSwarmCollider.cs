namespace Marchwyn.SwarmLogic;

/// <summary>Where swarms of one army meet, to become one.</summary>
public sealed class MergeSwarmCollider : Component, IContactStaying
{
    public SwarmController CurrentSwarmController { get; set; }

    public void ContactStaying(ContactShape other)
    {
        if (other.Get<MergeSwarmCollider>() is { } partner && partner.Object.IsActive)
            SwarmsController.Instance.FinishMerge(CurrentSwarmController, partner.CurrentSwarmController);
    }
}
