namespace Marchwyn.SwarmLogic;

using static Marchwyn.Core.LeaderboardController;

/// <summary>Soldiers who fall, change sides, or go with another swarm of their army.</summary>
public sealed partial class SwarmController
{
    private Vector3? struckFrom;

    /// <summary>Takes soldiers over from the loser of a fight and returns those that left it.</summary>
    public List<Boid> AddBoidsAfterFight(
        int boidCountToAdd,
        List<Boid> boidsToAdd,
        int minAmountWhichSwarmLosingShouldKeep,
        int soldierUpgrade
    )
    {
        int newCount = Math.Min(Balancing.Instance.MaxBoidAmount, boidCount + boidCountToAdd);
        int wanted = Math.Max(0, GetVisibleBoidCountOfGivenBoidCount(newCount) - boids.Count);
        int spare = Math.Max(0, boidsToAdd.Count - minAmountWhichSwarmLosingShouldKeep);
        var left = boidsToAdd.GetRange(0, Math.Min(wanted, spare));
        foreach (var boid in left)
            TakeOver(DressLikeOwn(boid, soldierUpgrade), boidCount + boidCountToAdd);
        BoidCount = newCount;
        if (ParentGroup.Exists())
            ParentGroup.ReportSwarmFightResult(this, newCount - boidCountToAdd, newCount);
        UpdateGroupAndCheckMission(boidCountToAdd, true, PointIncreaseSource.MeleeAttack);
        CheckVisibleBoidCount(false);
        return left;
    }

    public void RemoveBoidsFromList(List<Boid> boidsToRemoveFromList)
    {
        foreach (var boid in boidsToRemoveFromList)
            boids.Remove(boid);
        boidsToRemoveFromList.Clear();
        UpdateCompleteBoidList();
    }

    public void AddBoidsAfterMerge(int boidCountToAdd, List<Boid> boidsToAdd)
    {
        boidCountToAdd = GetTempBoidCountToAdd(boidCountToAdd);
        int comers = Math.Min(boidCountToAdd, boidsToAdd.Count);
        for (int i = 0; i < comers; i++)
            TakeOver(boidsToAdd[i], boidCount + boidCountToAdd);
        boidsToAdd.RemoveRange(0, comers);
        GiveBack(boidsToAdd);
        BoidCount = boidCount + boidCountToAdd;
        CheckVisibleBoidCount(false);
        Ui.Get<SetAlphaUI>()?.FadeInUI();
        if (HasHero && ParentGroup.Exists())
            ParentGroup.GetHero()?.SetAnimation(currentSwarmAnimation, SwarmDirection, false);
    }

    public void RemoveBoids(int boidCountToRemove)
    {
        int newCount = Math.Max(0, boidCount - boidCountToRemove);
        ThinOut(newCount);
        BoidCount = newCount;
        CloseRanks();
        SetSwarmDamage(-boidCountToRemove);
        hideInThisTrees.Clear();
        ShowSwarmAfterHiddenInTrees();
    }

    /// <summary>Those who stand nearest to the point are the first to fall, or to change sides.</summary>
    public void FaceEnemyAt(Vector3 point)
    {
        struckFrom = point;
        boids.Sort(
            (a, b) =>
                Vector3
                    .DistanceSquared(a.Object.Position, point)
                    .CompareTo(Vector3.DistanceSquared(b.Object.Position, point))
        );
    }

    /// <summary>Puts half of the drawn soldiers aside for the swarm that a split makes.</summary>
    public void AddVisibleBoidsForNewSwarmToGroupPool(int boidCountForNewSwarm, int id)
    {
        int half = boids.Count / 2;
        if (ParentGroup.Exists())
        {
            for (int i = 0; i < half; i++)
                ParentGroup.AddGroupPoolBoids(id, boids[i]);
            boids.RemoveRange(0, half);
        }
        BoidCount = Math.Max(0, boidCount - boidCountForNewSwarm);
        CheckVisibleBoidCount(false);
    }

    /// <summary>Nobody is left standing.</summary>
    public void LetAllFall() => LetFall(boids.Count);

    /// <summary>Who is drawn but too many for so few soldiers dies where he stands.</summary>
    private void ThinOut(int newCount) => LetFall(boids.Count - GetVisibleBoidCountOfGivenBoidCount(newCount));

    private void LetFall(int soldiers)
    {
        if (soldiers <= 0)
            return;
        float seconds = currentSwarmState == SwarmState.Split ? 0 : Balancing.Instance.DeathAnimationTimeToWait;
        for (int i = 0; i < soldiers; i++)
        {
            boids[i].Kill(SwarmDirection, seconds);
            boids[i].ThrowBack(struckFrom ?? movement.Position);
        }
        struckFrom = null;
        boids.RemoveRange(0, soldiers);
        UpdateCompleteBoidList();
    }

    /// <summary>Some step into the places of those who are gone.</summary>
    private void CloseRanks()
    {
        for (int i = 0; i < boids.Count; i += 3)
        {
            boids[i].CurrentLocalPosition = Nowhere;
            boids[i].CurrentLocalPosition = GetRandomBoidLocalPosition(boidCount);
        }
    }

    /// <summary>The soldier walks over from where he stands, if he was to be seen there.</summary>
    private void TakeOver(Boid boid, int newCount)
    {
        var place = GetRandomBoidLocalPosition(newCount);
        var from = boid.Object.IsActive ? boid.Object.Position : movement.Position + place;
        InitVisibleBoid(boid, from, place, withInitDelay: false, firstInit: false);
        boid.SetAnimation(currentSwarmAnimation, SwarmDirection, false);
    }

    /// <summary>Soldiers of another kind are replaced by one of the army's own.</summary>
    private Boid DressLikeOwn(Boid boid, int soldierUpgrade)
    {
        int own = ParentGroup.OrNull()?.SoldierUpgrade ?? 0;
        if (
            own == soldierUpgrade
            || BoidPool.Instance.GetPooledObject((BoidPool.PoolType)own)?.Get<Boid>() is not { } fresh
        )
            return boid;
        fresh.Object.Position = boid.Object.Position;
        fresh.Object.SetActive(boid.Object.IsActive);
        boid.DeactivateIn();
        return fresh;
    }
}
