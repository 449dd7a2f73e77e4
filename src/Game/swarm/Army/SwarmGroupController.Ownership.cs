namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public void TransferOwnerShip(RoomPlayer newMasterClient)
    {
    }

    public void SetupSwarmForAi(bool isOfflinePlayerOverride)
    {
    }

    public void NetworkDestroySwarms()
    {
    }
}
