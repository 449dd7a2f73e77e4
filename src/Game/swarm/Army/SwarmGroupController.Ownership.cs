/*
 * Moves a bot's AI to whichever client is master and destroys an army's network objects. A new
 * master sets the AI up if need be and resumes the bot's respawn; all others switch it off.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>Bots belong to the room, so their AI runs on the current master.</summary>
    public void OnMasterClientSwitched(RoomPlayer newMasterClient)
    {
        if (isPlayerGroup)
            return;
        if (newMasterClient.IsLocal)
        {
            SetupSwarmForAi(false);
            ResumeBotRespawn();
        }
        else
            SetAiEnabled(false);
    }

    public void SetupSwarmForAi(bool isOfflinePlayerOverride)
    {
        // A client that was master before has the AI already and only enables it.
        if (!IsSetUpForAi())
            UnitCreator.Instance.PrepareSwarmGroupForBotAi(this).ManualInit(this, isOfflinePlayerOverride);
        SetAiEnabled(true);
    }

    public void NetworkDestroySwarms()
    {
        // Waiting swarms go too; the copy keeps the loop valid while objects vanish.
        foreach (var swarm in GetSwarmPool().Concat(swarms).ToArray())
            Multiplayer.Destroy(swarm.Object);
        if (GroupTerrorGoat.Exists())
            Multiplayer.Destroy(GroupTerrorGoat.Object);
    }

    private void SetAiEnabled(bool enabled)
    {
        if (!AiVision.Exists())
            return;
        if (enabled)
            AiVision.EnableAi();
        else
            AiVision.DisableAi();
    }
}
