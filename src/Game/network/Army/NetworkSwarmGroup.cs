namespace Marchwyn.Network;

/// <summary>Carries one army's orders and its state to all clients. What is sent to all runs here at once, inside the send.</summary>
public sealed partial class NetworkSwarmGroup : Component
{
    private SwarmGroupController swarmGroupController;
    private NetworkView view;

    protected override void Created()
    {
        swarmGroupController = Object.Need<SwarmGroupController>();
        view = Object.Need<NetworkView>();
    }
}
