namespace Marchwyn.Tests.Balance;

using Marchwyn.Core;
using Marchwyn.SwarmLogic;

/// <summary>An army that has reached the largest size.</summary>
internal sealed class Giant
{
    public double Since { get; set; }

    /// <summary>When it had lost half of its soldiers.</summary>
    public double? Felled { get; set; }

    /// <summary>The soldiers that skills have taken from it until then.</summary>
    public int LostToSkills { get; set; }
}

/// <summary>Follows the armies that reach the largest size, until they have lost half of it.</summary>
internal sealed class GiantWatch
{
    private readonly MatchResult result;

    /// <summary>Those still standing, by army id.</summary>
    private readonly Dictionary<int, Giant> standing = [];

    public GiantWatch(MatchResult result)
    {
        this.result = result;
        SwarmController.OnSwarmReceivedSkillDamage += HandleOnSwarmReceivedSkillDamage;
    }

    private static int Limit => Balancing.Instance.MaxBoidAmount;

    public void Sample(double now)
    {
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            int id = army.GetGroupID();
            int soldiers = army.IsAlive() ? army.GetGroupBoidCount() : 0;
            if (soldiers >= Limit && !standing.ContainsKey(id))
                result.Giants.Add(standing[id] = new Giant { Since = now });
            else if (soldiers <= Limit / 2 && standing.Remove(id, out var giant))
                giant.Felled = now;
        }
    }

    private void HandleOnSwarmReceivedSkillDamage(
        SwarmGroupController? attacker,
        SwarmGroupController victim,
        int damage
    )
    {
        if (standing.TryGetValue(victim.GetGroupID(), out var giant))
            giant.LostToSkills += damage;
    }
}
