namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>Takes a swarm off the island, on all clients; only the master's word counts.</summary>
    public void DeactivateSwarm(
        SwarmController swarm, bool isSwarmMerge, SwarmController.HitByType hitByType, bool isLastManStandingRespawnKill)
    {
    }

    public void RequestDeactivateSwarm(
        int swarmId, bool isSwarmMerge, SwarmController.HitByType hitByType, bool isLastManStandingRespawnKill)
    {
    }

    public void RequestDestroyOnMerge(
        int winnerGroupId, Vector3 lastSwarmPosition, SwarmController.HitByType hitByType, bool isLastManStandingRespawnKill)
    {
    }

    public void PlayDeathAnimation(int groupId, int winnerGroupId, Vector3 lastPosition, bool isWinner, Color killedColor)
    {
    }

    public void DeactivateRespawnedSwarm()
    {
    }
}
