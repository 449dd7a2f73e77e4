namespace Marchwyn.SwarmLogic;

/// <summary>Soldiers that come and go.</summary>
public sealed partial class SwarmController
{
    /// <summary>As many of these as there is room for.</summary>
    public int GetTempBoidCountToAdd(int boidCountToAdd) => Math.Min(boidCountToAdd, Balancing.Instance.MaxBoidAmount - boidCount);

    public void AddBoids(int boidCountToAdd, LeaderboardController.PointIncreaseSource increaseSource)
    {
    }

    public void AddBoidsAfterHit(int boidsToAdd, HitByType hitByType)
    {
    }

    public void AddBoidsFromMercenary(
        int boidCountToAdd, Vector3[] mercenaryPosition, bool getRandomPositionsFromMercenaryCampCenter, bool magnet)
    {
    }

    /// <summary>Takes soldiers over from the loser of a fight and returns those that left it.</summary>
    public List<Boid> AddBoidsAfterFight(
        int boidCountToAdd, List<Boid> boidsToAdd, int minAmountWhichSwarmLosingShouldKeep, int soldierUpgrade) => [];

    public void AddBoidsAfterMerge(int boidCountToAdd, List<Boid> boidsToAdd)
    {
    }

    public void RemoveBoidsFromList(List<Boid> boidsToRemoveFromList)
    {
    }

    public void RemoveBoids(int boidCountToRemove)
    {
    }

    /// <summary>Puts half of the drawn soldiers aside for the swarm that a split makes.</summary>
    public void AddVisibleBoidsForNewSwarmToGroupPool(int boidCountForNewSwarm, int id)
    {
    }
}
