namespace Marchwyn.Network;

public sealed partial class NetworkSwarmGroup
{
    public void SendFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        SwarmController.FightType fightType
    ) =>
        view.Call(
            nameof(RequestFightSwarms),
            CallTarget.All,
            winningSwarmId,
            losingSwarmId,
            stunned,
            damageOverride,
            fightType
        );

    public void SendMergeSwarms(int survivingSwarmId, int absorbedSwarmId) =>
        view.Call(nameof(RequestMergeSwarms), CallTarget.All, survivingSwarmId, absorbedSwarmId);

    /// <summary>Only the master client decides on it.</summary>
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
    ) =>
        view.Call(
            nameof(RequestDestroyOnMerge),
            CallTarget.All,
            winnerGroupId,
            Helpers.Vector3ToVector2(lastSwarmPosition),
            hitByType,
            ToByte(isLastManStandingRespawnKill)
        );

    public void SendRespawn(Vector2 position, byte legions, byte heroId, bool isBot) =>
        view.Call(nameof(RequestRespawn), CallTarget.All, position, legions, heroId, isBot);

    private static byte ToByte(bool value) => value ? (byte)1 : (byte)0;

    [RemoteCall(From = Sender.Master)]
    private void RequestFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        SwarmController.FightType fightType
    ) => swarmGroupController.RequestFightSwarms(winningSwarmId, losingSwarmId, stunned, damageOverride, fightType);

    [RemoteCall(From = Sender.Master)]
    private void RequestMergeSwarms(int survivingSwarmId, int absorbedSwarmId) =>
        swarmGroupController.RequestMergeSwarms(survivingSwarmId, absorbedSwarmId);

    [RemoteCall(From = Sender.Master)]
    private void RequestDeactivateSwarm(
        int swarmId,
        byte isSwarmMerge,
        SwarmController.HitByType hitByType,
        byte isLastManStandingRespawnKill
    ) =>
        swarmGroupController.RequestDeactivateSwarm(
            swarmId,
            isSwarmMerge == 1,
            hitByType,
            isLastManStandingRespawnKill == 1
        );

    [RemoteCall(From = Sender.Master)]
    private void RequestDestroyOnMerge(
        int winnerGroupId,
        Vector2 lastSwarmPosition,
        SwarmController.HitByType hitByType,
        byte isLastManStandingRespawnKill
    ) =>
        swarmGroupController.RequestDestroyOnMerge(
            winnerGroupId,
            Helpers.Vector2ToVector3(lastSwarmPosition),
            hitByType,
            isLastManStandingRespawnKill == 1
        );

    [RemoteCall(From = Sender.Owner)]
    private void RequestRespawn(Vector2 position, byte legions, byte heroId, bool isBot) =>
        swarmGroupController.RequestRespawn(position, legions, heroId, isBot);
}
