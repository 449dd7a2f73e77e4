namespace Marchwyn.Network;

/// <summary>
/// The network endpoint of one army: its orders, fights and state. A call to all runs locally at once, inside the send.
/// </summary>
public sealed partial class NetworkSwarmGroup : Component
{
    private const float StateRequestSeconds = 1;
    private const float CorrectionSeconds = 0.2f;

    private SwarmGroupController swarmGroupController;
    private NetworkView view;
    private RequestThrottle stateRequests;
    private RequestThrottle corrections;

    /// <summary>
    /// True on the master for a decision that its predecessor made before it heard of the change. The master ignores
    /// it; the other clients have applied it, so they get the state of all armies again.
    /// </summary>
    internal static bool Overrule(in MessageInfo info)
    {
        if (!Multiplayer.Client.IsMaster || info.Sender.IsLocal)
            return false;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
            army.OrNull()?.Get<NetworkSwarmGroup>()?.corrections.Request(info.Sender.Actor);
        return true;
    }

    protected override void Created()
    {
        swarmGroupController = Object.GetRequired<SwarmGroupController>();
        view = Object.GetRequired<NetworkView>();
        stateRequests = new RequestThrottle(this, StateRequestSeconds, AnswerStateRequest);
        corrections = new RequestThrottle(this, CorrectionSeconds, _ => ResendState());
    }

    protected override void Enabled()
    {
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
        Multiplayer.Client.PlayerJoined += HandlePlayerJoined;
    }

    protected override void Disabled()
    {
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
        Multiplayer.Client.PlayerJoined -= HandlePlayerJoined;
    }

    /// <summary>
    /// The master sends whatever the frame has changed and nobody has sent, whichever code changed it.
    /// </summary>
    protected override void LateFrame()
    {
        bool isAlive = swarmGroupController.IsAlive();
        if (isAlive && life == Life.NotSeen)
            life = Life.Alive;
        if (Multiplayer.Client is not { IsInRoom: true, IsMaster: true } || !view.IsCurrent)
            return;
        if (isAlive && !sentState.Matches(swarmGroupController.GetSwarms()))
            swarmGroupController.UpdateGroup(RequestType.Update, true);
        else if (!isAlive && life == Life.Alive)
            SendMissedDeath();
    }

    /// <summary>
    /// True for an owner's call that the army's state does not allow; this client's own and the master's always pass.
    /// The owner may be honest and has applied the call already, so the master sends the army's state again.
    /// </summary>
    private bool RefuseUnless(bool isAllowed, in MessageInfo info)
    {
        if (isAllowed || info.Sender.IsLocal || info.IsFromMaster)
            return false;
        corrections.Request(info.Sender.Actor);
        return true;
    }

    /// <summary>The running effects follow the package, which activates the swarms that show them.</summary>
    private void AnswerStateRequest(int actor)
    {
        swarmGroupController.RequestOnGroupUpdateForNewPlayer(actor);
        if (!Multiplayer.Client.IsMaster || Multiplayer.Client.Room.Find(actor) is not { } joiner)
            return;
        swarmGroupController.ActiveSkillSpeed.SendRunningBoost(joiner);
        swarmGroupController.CurrentPowerUpManager.SendRunningMagnet(joiner);
    }

    // a joiner asks for the state itself, but the master may be gone by the time its arena has loaded
    private void HandlePlayerJoined(RoomPlayer player) => ResendState();
}
