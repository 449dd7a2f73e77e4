namespace Marchwyn.ConquerObject;

// The master's state updates.
public partial class ConquerObject
{
    protected virtual void SendStateUpdate()
    {
        if (Multiplayer.Client is { IsInRoom: true, IsMaster: true })
            view.Call(nameof(ReceiveStateUpdate), CallTarget.All, (byte)conquerState, LastTime, CurrentOwner);
    }

    [RemoteCall(From = Sender.Master)]
    protected virtual void ReceiveStateUpdate(byte state, int time, int owner, MessageInfo info)
    {
        var master = Multiplayer.Client.Room.Master;
        // the master ignores its own update, and all of them a former one's: the new master has already sent his
        if (master.IsLocal || info.Sender != master || state > (byte)ConquerState.CoolDown)
            return;
        var (oldState, newState) = (conquerState, (ConquerState)state);
        bool hasChanged = oldState != newState || owner != CurrentOwner;
        // the master finished the conquest before this client's clock did: the reward is given here too
        bool isConquered =
            oldState == ConquerState.Conquering && newState == ConquerState.CoolDown && unchecked(time - LastTime) > 0;
        CurrentOwner = owner;
        if (isConquered)
            FinishConquer();
        ConquerState = newState;
        LastTime = time;
        if (newState == ConquerState.Conquering)
            SetConquerTime();
        if (hasChanged && !isConquered)
            visuals.ShowState(conquerState);
    }

    private void HandlePlayerJoined(RoomPlayer player) => SendStateUpdate();

    /// <summary>
    /// The previous master may have unloaded its level before it left, so the new one checks the area again.
    /// </summary>
    private void HandleMasterChanged(RoomPlayer master)
    {
        // players who joined while the previous master was unresponsive have no state yet
        SendStateUpdate();
        if (!Multiplayer.Client.IsMaster || conquerState == ConquerState.CoolDown)
            return;
        if (conquerState == ConquerState.Conquering && GetBiggestSwarmInCaptureArea() is null)
            ResetConquer();
        CheckConquer(conquerState == ConquerState.Open);
    }
}
