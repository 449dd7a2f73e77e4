namespace Marchwyn.Pickups;

/// <summary>
/// The base of a pickup that is the same for all clients: the master decides who takes it, and late joiners hear of it.
/// </summary>
public abstract class PickupBase : Component, IContactEntered
{
    private NetworkView view;

    /// <summary>False once it is taken, or the same touch could count twice.</summary>
    protected abstract bool CanBePickedUpBy(SwarmController swarmController);

    /// <summary>Runs on every client.</summary>
    protected abstract void OnPickup(SwarmController swarmController);

    public void ContactEntered(ContactShape other)
    {
        if (
            Multiplayer.Client.IsMaster
            && other.Get<SwarmCollider>()?.CurrentSwarmController is { } swarm
            && CanBePickedUpBy(swarm)
        )
            PickupObject(swarm);
    }

    public void PickupObject(SwarmController swarmController)
    {
        int viewId = swarmController.GetSwarmId();
        view.CallBuffered(nameof(OnPickup), CallTarget.AllThroughServer, viewId);
        DebugController.Log($"Send by : {view} parameter {viewId}");
    }

    protected override void Created() => view = Object.GetRequired<NetworkView>();

    [RemoteCall(From = Sender.Master)]
    private void OnPickup(int viewId)
    {
        if (Multiplayer.Views.Find(viewId)?.Get<SwarmController>() is { } swarm && CanBePickedUpBy(swarm))
            OnPickup(swarm);
    }
}
