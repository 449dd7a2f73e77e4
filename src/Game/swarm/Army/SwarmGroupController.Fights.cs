namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public void SendFightSwarms(
        int winningSwarmId, int losingSwarmId, bool stunned, int damageOverride, SwarmController.FightType fightType)
    {
    }

    public void RequestFightSwarms(
        int winningSwarmId, int losingSwarmId, bool stunned, int damageOverride, SwarmController.FightType fightType)
    {
    }

    public void FinishMergeSwarms(SwarmController survivor, SwarmController absorbed) =>
        networkSwarmGroup.SendMergeSwarms(survivor.GetSwarmId(), absorbed.GetSwarmId());

    public void RequestMergeSwarms(int survivingSwarmId, int absorbedSwarmId)
    {
    }

    /// <summary>How much a number of soldiers has changed, in percent.</summary>
    public static int CalcBoidCountDiff(int oldCount, int newCount) => oldCount > 0 ? newCount * 100 / oldCount - 100 : newCount;

    public void ReportSwarmFightResult(SwarmController swarm, int oldCount, int newCount)
    {
    }
}
