namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    public void StartSwarmCollision(SwarmCollider swarmCollider1, SwarmCollider swarmCollider2) =>
        KeepApart(swarmCollider1.CurrentSwarmController, swarmCollider2.CurrentSwarmController);

    /// <summary>Two swarms of one army have met.</summary>
    public void FinishMerge(SwarmController swarm1, SwarmController swarm2)
    {
    }

    public void StartTerrorGoatCollision(TerrorGoatCollider terrorGoatCollider, WholeSwarmCollider swarmCollider, float damage)
    {
    }

    public void StopTerrorGoatCollision(TerrorGoatCollider terrorGoatCollider, WholeSwarmCollider swarmCollider)
    {
    }

    public void TransferBoidsFromSwarmToSwarm(SwarmCollider winner, SwarmCollider loser, bool stunned)
    {
    }
}
