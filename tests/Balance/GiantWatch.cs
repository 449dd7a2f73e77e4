namespace Marchwyn.Tests.Balance;

using Marchwyn.Core;
using Marchwyn.SwarmLogic;

/// <summary>
/// Follows the armies that reach the largest size. One that loses half of its soldiers, most of them to skills, was
/// brought down by skills.
/// </summary>
internal sealed class GiantWatch
{
    private readonly MatchResult result;

    /// <summary>The soldiers that skills took from each giant, by army id.</summary>
    private readonly Dictionary<int, int> losses = [];

    public GiantWatch(MatchResult result)
    {
        this.result = result;
        SwarmController.OnSwarmReceivedSkillDamage += HandleOnSwarmReceivedSkillDamage;
    }

    private static int Limit => Balancing.Instance.MaxBoidAmount;

    public void Sample()
    {
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            int id = army.GetGroupID();
            int soldiers = army.IsAlive() ? army.GetGroupBoidCount() : 0;
            if (soldiers >= Limit && losses.TryAdd(id, 0))
                result.Giants++;
            else if (soldiers < Limit / 2 && losses.Remove(id, out int taken) && taken >= Limit / 4)
                result.FelledGiants++;
        }
    }

    private void HandleOnSwarmReceivedSkillDamage(
        SwarmGroupController? attacker,
        SwarmGroupController victim,
        int damage
    )
    {
        if (losses.TryGetValue(victim.GetGroupID(), out int taken))
            losses[victim.GetGroupID()] = taken + damage;
    }
}
