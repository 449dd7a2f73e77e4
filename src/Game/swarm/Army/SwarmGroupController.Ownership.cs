namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>Bots are the room's: whoever is its master acts for them, and so thinks for them.</summary>
    public void OnMasterClientSwitched(RoomPlayer newMasterClient)
    {
        if (isPlayerGroup)
            return;
        if (newMasterClient.IsLocal)
        {
            SetupSwarmForAi(false);
            TakeOverDeadBot();
        }
        else
            SwitchEyes(false);
    }

    public void SetupSwarmForAi(bool isOfflinePlayerOverride)
    {
        if (!IsSetUpForAi() && UnitCreator.Instance.Exists())
            UnitCreator.Instance.PrepareSwarmGroupForBotAi(this).ManualInit(this, isOfflinePlayerOverride);
        SwitchEyes(true);
    }

    public void NetworkDestroySwarms()
    {
        foreach (var swarm in GetSwarmPool().Concat(swarms).ToArray())
            Multiplayer.Destroy(swarm.Object);
    }

    private void SwitchEyes(bool isOn)
    {
        if (!AiVision.Exists())
            return;
        if (isOn)
            AiVision.EnableAi();
        else
            AiVision.DisableAi();
    }
}
