/*
 * Carries the results of fights and merges between swarms to the clients. Each Send method calls
 * its Request counterpart on all clients, the sender included, so the sender applies the result by
 * the same path as the others. The Send methods do not check the role themselves; the Request
 * methods are declared to accept the master only.
 */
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

    [RemoteCall(From = Sender.Master)]
    private void RequestFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        SwarmController.FightType fightType,
        MessageInfo info
    )
    {
        // The result is applied only if Overrule returns false; a merge has no such check.
        if (!Overrule(info))
            swarmGroupController.RequestFightSwarms(winningSwarmId, losingSwarmId, stunned, damageOverride, fightType);
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestMergeSwarms(int survivingSwarmId, int absorbedSwarmId) =>
        swarmGroupController.RequestMergeSwarms(survivingSwarmId, absorbedSwarmId);
}
