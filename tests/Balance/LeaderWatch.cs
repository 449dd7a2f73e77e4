namespace Marchwyn.Tests.Balance;

using Marchwyn.SwarmLogic;

/// <summary>Counts how often another army becomes the largest, and stays so for a moment.</summary>
internal sealed class LeaderWatch
{
    /// <summary>Below this size all armies are still alike.</summary>
    private const int MinSoldiers = 25;
    private const double SecondsToCount = 3;

    private int leader,
        challenger;
    private double challengerSince;

    public int Changes { get; private set; }

    public void Sample(double now)
    {
        var largest = SwarmsController
            .Instance.GetAllSwarmGroups()
            .MaxBy(static army => army.IsAlive() ? army.GetGroupBoidCount() : 0);
        if (largest is null || largest.GetGroupBoidCount() < MinSoldiers)
            return;
        int id = largest.GetGroupID();
        if (id != challenger)
            (challenger, challengerSince) = (id, now);
        if (id == leader || now - challengerSince < SecondsToCount)
            return;
        if (leader != 0)
            Changes++;
        leader = id;
    }
}
