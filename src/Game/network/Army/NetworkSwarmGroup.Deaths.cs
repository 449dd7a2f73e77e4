namespace Marchwyn.Network;

/// <summary>
/// Deactivation, death and respawn. An army dies once a life, also while two clients act as the master.
/// </summary>
public sealed partial class NetworkSwarmGroup
{
    private enum Life
    {
        /// <summary>This client has not seen a swarm of the army yet, or none since its respawn.</summary>
        NotSeen,
        Alive,
        Dead,
    }

    private const float DeathCheckDelaySeconds = 2;

    private Life life;
    private bool wasDeathDecidedHere;
    private bool isApplyingRemoteCall;
    private bool wasClearedForMission;

    /// <summary>
    /// This client is the master, and is not just applying a deactivation or death from its predecessor.
    /// </summary>
    internal bool IsDeciding => Multiplayer.Client.IsMaster && !isApplyingRemoteCall;

    /// <summary>Does nothing on a client that is not the master.</summary>
    public void SendDeactivateSwarm(
        int swarmId,
        bool isSwarmMerge,
        SwarmController.HitByType hitByType,
        bool isLastManStandingRespawnKill
    )
    {
        if (Multiplayer.Client.IsMaster)
            view.Call(
                nameof(RequestDeactivateSwarm),
                CallTarget.All,
                swarmId,
                ToByte(isSwarmMerge),
                hitByType,
                ToByte(isLastManStandingRespawnKill)
            );
    }

    /// <summary>The army has lost its last swarm.</summary>
    public void SendDestroyOnMerge(
        int winnerGroupId,
        Vector3 lastSwarmPosition,
        SwarmController.HitByType hitByType,
        bool isLastManStandingRespawnKill
    )
    {
        if (!isApplyingRemoteCall && life != Life.Dead)
            view.Call(
                nameof(RequestDestroyOnMerge),
                CallTarget.All,
                winnerGroupId,
                Helpers.Vector3ToVector2(lastSwarmPosition),
                hitByType,
                ToByte(isLastManStandingRespawnKill)
            );
    }

    public void SendRespawn(Vector2 position, byte legions, byte heroId, bool isBot) =>
        view.Call(nameof(RequestRespawn), CallTarget.All, position, legions, heroId, isBot);

    private static byte ToByte(bool value) => value ? (byte)1 : (byte)0;

    /// <summary>
    /// The last master removed the army's last swarm, but its death message never came. Without one the player could
    /// not respawn. The killer is unknown, so the death counts as self-inflicted.
    /// </summary>
    private void SendMissedDeath() =>
        SendDestroyOnMerge(
            swarmGroupController.GetGroupID(),
            swarmGroupController.GetSwarmPool() is [.., var last] ? last.GetSwarmPosition() : Vector3.Zero,
            SwarmController.HitByType.None,
            wasClearedForMission
        );

    /// <summary>
    /// A master who was cut off may have killed the army after his role was claimed, which nobody else accepts. He
    /// asks his successor, once the states from before that death have passed.
    /// </summary>
    private void CheckOwnVerdict()
    {
        if (life != Life.Dead || !wasDeathDecidedHere || view.IsMine || Multiplayer.Client.IsMaster)
            return;
        life = Life.NotSeen;
        if (Multiplayer.Client.IsInRoom && view.IsCurrent)
            SendRequestOnGroupInit(Multiplayer.Client.LocalPlayer.Actor);
    }

    private void HandleMasterChanged(RoomPlayer master)
    {
        ResendState();
        CallLater(nameof(CheckOwnVerdict), DeathCheckDelaySeconds);
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestDeactivateSwarm(
        int swarmId,
        byte isSwarmMerge,
        SwarmController.HitByType hitByType,
        byte isLastManStandingRespawnKill,
        MessageInfo info
    )
    {
        wasClearedForMission = isLastManStandingRespawnKill == 1;
        isApplyingRemoteCall = !info.Sender.IsLocal;
        try
        {
            swarmGroupController.RequestDeactivateSwarm(swarmId, isSwarmMerge == 1, hitByType, wasClearedForMission);
        }
        finally
        {
            isApplyingRemoteCall = false;
        }
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestDestroyOnMerge(
        int winnerGroupId,
        Vector2 lastSwarmPosition,
        SwarmController.HitByType hitByType,
        byte isLastManStandingRespawnKill,
        MessageInfo info
    )
    {
        if (life == Life.Dead)
            return;
        // a forced respawn can overtake the death on the owner's client
        if (!swarmGroupController.IsAlive())
            life = Life.Dead;
        wasDeathDecidedHere = info.Sender.IsLocal;
        isApplyingRemoteCall = !info.Sender.IsLocal;
        try
        {
            swarmGroupController.RequestDestroyOnMerge(
                winnerGroupId,
                Helpers.Vector2ToVector3(lastSwarmPosition),
                hitByType,
                isLastManStandingRespawnKill == 1
            );
        }
        finally
        {
            isApplyingRemoteCall = false;
        }
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestRespawn(Vector2 position, byte legions, byte heroId, bool isBot, MessageInfo info)
    {
        // a player who is still alive would escape a lost fight and be protected again
        if (RefuseUnless(!swarmGroupController.IsAlive(), info))
            return;
        life = Life.NotSeen;
        swarmGroupController.RequestRespawn(position, legions, heroId, isBot && !swarmGroupController.IsPlayerGroup());
        ResendState();
    }
}
