/*
 * Merges two swarms of an army: FinishMergeSwarms sends their ids, and RequestMergeSwarms moves
 * the soldiers into the survivor and removes the other.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public void FinishMergeSwarms(SwarmController survivor, SwarmController absorbed) =>
        networkSwarmGroup.SendMergeSwarms(survivor.GetSwarmId(), absorbed.GetSwarmId());

    public void RequestMergeSwarms(int survivingSwarmId, int absorbedSwarmId)
    {
        var survivor = FindSwarm(survivingSwarmId);
        var absorbed = FindSwarm(absorbedSwarmId);
        // Equal ids would make a swarm absorb and then deactivate itself.
        if (survivor is not null && absorbed is not null && survivor != absorbed)
        {
            // The soldiers must be handed over before the absorbed swarm is deactivated.
            survivor.AddBoidsAfterMerge(absorbed.GetCurrentBoidCount(), absorbed.GetBoids());
            absorbed.StopAndDeactivateSwarm(true, SwarmController.HitByType.None);
            survivor.CurrentSwarmState = SwarmController.SwarmState.Normal;
        }
        UpdateGroupBoidCount();
    }

    /// <summary>Among the active swarms.</summary>
    private SwarmController? FindSwarm(int swarmId) => swarms.FindById(swarmId);
}
