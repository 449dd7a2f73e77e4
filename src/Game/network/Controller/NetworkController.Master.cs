namespace Marchwyn.Network;

public sealed partial class NetworkController
{
    /// <summary>Passes the role of the master on to somebody who is not in a pause.</summary>
    public void SwitchMasterClient()
    {
    }

    public bool IsPlayerInPause(RoomPlayer player) => false;

    /// <summary>Takes the role of the master.</summary>
    public void GetMasterClient()
    {
    }

    public void ActivateMasterClientCheck() => canChangeMasterClient = true;

    public void SetLiveMissionCoolDownRoomProperty(bool isInLiveMissionCooldown)
    {
    }
}
