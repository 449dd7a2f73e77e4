namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>Adds up the soldiers of all swarms.</summary>
    public void UpdateGroupBoidCount()
    {
    }

    /// <summary>Colours the army anew, as its strength compares with the player's.</summary>
    public void UpdateGroupSwarms()
    {
    }

    /// <summary>Points for soldiers that were won.</summary>
    public void UpdateSwarmScore(int scoreToAdd, LeaderboardController.PointIncreaseSource source)
    {
    }

    public int GetSwarmCount() => swarms.Count;

    public bool IsAlive() => swarms.Count > 0;

    public int GetGroupBoidCount() => groupBoidCount;

    /// <summary>The army's level, 0 to 9.</summary>
    public int GetGroupStrength() => groupStength;

    public float GetWholeSwarmGroupRadius() => Balancing.Instance.SwarmRadius[groupStength];

    public float GetAverangeSwarmSpeed() => swarms.Count == 0 ? 0 : swarms.Average(static swarm => swarm.SwarmSpeedPerSecond);

    public float GetWeakestSwarmStrength()
    {
        float weakest = float.PositiveInfinity;
        foreach (var swarm in swarms)
        {
            if (swarm.IsRunning)
                weakest = Math.Min(weakest, swarm.GetSwarmStrength());
        }
        return weakest;
    }

    public float GetStrongestSwarmStrength()
    {
        float strongest = float.NegativeInfinity;
        foreach (var swarm in swarms)
        {
            if (swarm.IsRunning)
                strongest = Math.Max(strongest, swarm.GetSwarmStrength());
        }
        return strongest;
    }
}
