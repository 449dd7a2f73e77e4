namespace Marchwyn.SwarmLogic;

using static Marchwyn.Core.LeaderboardController;
using static Marchwyn.SwarmLogic.SwarmStrength;

/// <summary>The soldier count, the level that follows from it, and gaining and losing soldiers.</summary>
public sealed partial class SwarmController
{
    private int boidCount;

    /// <summary>
    /// All soldiers, of which only some are drawn. Level, labels, size and army follow it, in a fixed order.
    /// </summary>
    public int BoidCount
    {
        get => boidCount;
        set
        {
            var (oldCount, oldLevel) = (boidCount, GetSwarmStrength());
            boidCount = value;
            int level = GetSwarmStrength();
            UpdateCountLabels(level);
            SwarmStrength.SetSwarmStrength(value, oldCount, RaiseLeveled(oldCount, oldLevel, level));
            if (isControlSwarm && view.Owner is { IsLocal: true })
                OnPlayerSwarmBoidCountChanged?.Invoke(this);
            MoveBoidsIntoFormation();
            ParentGroup.OrNull()?.UpdateGroupBoidCount();
            if (IsVisible && level != oldLevel)
                ShowLevelChange(level, level > oldLevel);
        }
    }

    public int GetCurrentBoidCount() => boidCount;

    public int GetSwarmStrength() => GetSwarmStrength(boidCount);

    /// <summary>The level, 0 to 9, of a soldier count.</summary>
    public static int GetSwarmStrength(int count) => SwarmStrength.GetSwarmStrength(count);

    /// <summary>As many of these soldiers as fit into the swarm.</summary>
    public int GetTempBoidCountToAdd(int boidCountToAdd) =>
        Math.Min(boidCountToAdd, Math.Max(0, Balancing.Instance.MaxBoidAmount - boidCount));

    public void AddBoids(int boidCountToAdd, PointIncreaseSource increaseSource)
    {
        int newCount = boidCount + GetTempBoidCountToAdd(boidCountToAdd);
        boids.Soldiers.SpawnMissing(newCount, withInitDelay: true, firstInit: false);
        BoidCount = newCount;
        UpdateGroupAndCheckMission(boidCountToAdd, true, increaseSource);
        CheckVisibleBoidCount(false);
    }

    public void AddBoidsAfterHit(int boidsToAdd, HitByType hitByType)
    {
        // a volley can land after its army has become the goat, which has no soldiers
        if (IsGoldenGoat)
            return;
        PointIncreaseSource? source = hitByType switch
        {
            HitByType.RangeAttack => PointIncreaseSource.RangeAttack,
            HitByType.HeroRangeAttack => PointIncreaseSource.HeroRangeAttack,
            HitByType.Dragon => PointIncreaseSource.DragonAttack,
            _ => null,
        };
        if (source is not null)
            AddBoids(boidsToAdd, source.Value);
    }

    /// <summary>Soldiers from a camp, a pickup or the magnet; their boids run in from where they were.</summary>
    public void AddBoidsFromMercenary(
        int boidCountToAdd,
        Vector3[] mercenaryPosition,
        bool getRandomPositionsFromMercenaryCampCenter,
        bool magnet
    )
    {
        if (IsGoldenGoat)
        {
            // a magnet's soldiers join the army when it is itself again
            LiveMissionController.Instance.PreGoldenGoatBoidCount += boidCountToAdd;
            return;
        }
        bool isFromCamp = getRandomPositionsFromMercenaryCampCenter;
        int newCount = boidCount + GetTempBoidCountToAdd(boidCountToAdd);
        var soldiers = boids.Soldiers;
        if (isFromCamp)
            soldiers.SpawnMissingAround(mercenaryPosition[0], newCount, withInitDelay: true, firstInit: false);
        else if (magnet)
            soldiers.SpawnFrom(
                Math.Min(boidCountToAdd, soldiers.CountMissing(newCount)),
                newCount,
                _ => GetRandomPointInSight()
            );
        else
            soldiers.SpawnFrom(Math.Min(boidCountToAdd, mercenaryPosition.Length), newCount, i => mercenaryPosition[i]);
        if (Multiplayer.Client.IsMaster)
            CommitMercenaries(newCount);
        var source = isFromCamp ? PointIncreaseSource.MercenaryCamp : PointIncreaseSource.Mercenary;
        if (view.IsMine)
            UpdateGroupAndCheckMission(boidCountToAdd, false, source);
        // the other clients get their new count from the master in a moment
        soldiers.Despawn(-soldiers.CountMissing(Multiplayer.Client.IsMaster ? boidCount : newCount));
        OnSwarmPickedUpMercenaries?.Invoke(groupID, movement.Position);
    }

    /// <summary>Takes soldiers from the loser of a fight and returns the boids that left it.</summary>
    public List<Boid> AddBoidsAfterFight(
        int boidCountToAdd,
        List<Boid> boidsToAdd,
        int minAmountWhichSwarmLosingShouldKeep,
        int soldierUpgrade
    )
    {
        int newCount = boidCount + GetTempBoidCountToAdd(boidCountToAdd);
        var soldiers = boids.Soldiers;
        int available = boidsToAdd.Count - minAmountWhichSwarmLosingShouldKeep;
        var taken = boidsToAdd.GetRange(0, Math.Max(0, Math.Min(soldiers.CountMissing(newCount), available)));
        foreach (var boid in taken)
            soldiers.Adopt(
                soldiers.ConvertToOwnUpgrade(boid, soldierUpgrade),
                boidCount + boidCountToAdd,
                boids.Animation
            );
        // the loser keeps most of its boids, so a small winner of many soldiers would look as small as before
        soldiers.SpawnMissing(newCount, withInitDelay: true, firstInit: false);
        BoidCount = newCount;
        ParentGroup.OrNull()?.ReportSwarmFightResult(this, newCount - boidCountToAdd, newCount);
        UpdateGroupAndCheckMission(boidCountToAdd, true, PointIncreaseSource.MeleeAttack);
        CheckVisibleBoidCount(false);
        return taken;
    }

    public void AddBoidsAfterMerge(int boidCountToAdd, List<Boid> boidsToAdd)
    {
        boidCountToAdd = GetTempBoidCountToAdd(boidCountToAdd);
        int taken = Math.Min(boidCountToAdd, boidsToAdd.Count);
        for (int i = 0; i < taken; i++)
            boids.Soldiers.Adopt(boidsToAdd[i], boidCount + boidCountToAdd, boids.Animation);
        boidsToAdd.RemoveRange(0, taken);
        BoidPooling.ReturnAll(boidsToAdd);
        BoidCount = boidCount + boidCountToAdd;
        CheckVisibleBoidCount(false);
        Ui.Get<SetAlphaUI>()?.FadeInUI();
        boids.Hero?.SetAnimation(boids.Animation, SwarmDirection, false);
    }

    public void RemoveBoids(int boidCountToRemove)
    {
        int newCount = Math.Max(0, boidCount - boidCountToRemove);
        KillSurplusBoids(newCount);
        BoidCount = newCount;
        CloseRanks();
        SetSwarmDamage(-boidCountToRemove);
        treeCover.Clear();
        ShowSwarmAfterHiddenInTrees();
    }

    /// <summary>Gives up the soldiers of the swarm that a split creates, and parks half of the boids for it.</summary>
    public void AddVisibleBoidsForNewSwarmToGroupPool(int boidCountForNewSwarm, int id)
    {
        boids.Soldiers.ParkHalf(id);
        BoidCount = Math.Max(0, boidCount - boidCountForNewSwarm);
        CheckVisibleBoidCount(false);
        CloseRanks();
    }

    /// <summary>After soldiers were added: scores their points, updates the army and reports to the mission.</summary>
    public void UpdateGroupAndCheckMission(int added, bool updateGroup, PointIncreaseSource source)
    {
        if (!ParentGroup.Exists())
            return;
        ParentGroup.UpdateSwarmScore(added, source);
        if (updateGroup)
            ParentGroup.UpdateGroup(NetworkSwarmGroup.RequestType.Update, Multiplayer.Client.IsMaster);
        if (!IsLocalPlayersSwarm)
            return;
        if (source != PointIncreaseSource.Mercenary)
            SetSwarmDamage(added);
        MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.Soldier, added);
    }

    /// <summary>
    /// Sends an update even within a level, so that the army's owner sees each pickup counted at once.
    /// </summary>
    private void CommitMercenaries(int newCount)
    {
        if (isControlSwarm || (!isInTutorial && !TutorialController.Instance.IsMissionTutorialActive()))
            BoidCount = newCount;
        ParentGroup.OrNull()?.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
    }

    private Vector3 GetRandomPointInSight()
    {
        if (ParentGroup.OrNull()?.AiVision.OrNull() is not { } vision || vision.GetVisibilityRange() <= 0)
            return movement.Position;
        float range = vision.GetVisibilityRange();
        var offset = Helpers.GetRandomPointInAnnulus(range, vision.GetAlertDistance()) * range;
        return movement.Position + Helpers.Vector2ToVector3(offset);
    }

    /// <summary>
    /// Only a swarm on screen announces a new level, and not while it splits. Returns what the badge plays.
    /// </summary>
    private SwarmStrengthChangeType RaiseLeveled(int oldCount, int oldLevel, int level)
    {
        if (
            !IsVisible
            || currentSwarmState == SwarmState.Split
            || level == oldLevel
            || (level < oldLevel && oldCount <= 0)
        )
            return SwarmStrengthChangeType.None;
        OnSwarmLeveled?.Invoke(groupID, level > oldLevel);
        return level > oldLevel ? SwarmStrengthChangeType.LevelUp : SwarmStrengthChangeType.LevelDown;
    }

    private void ShowLevelChange(int level, bool hasGrown)
    {
        if (!hasGrown)
            CheckVisibleBoidPositions();
        OnSwarmStrengthChanged?.Invoke(groupID, hasGrown, level);
        if (SwarmFx.Exists() && hasGrown)
            SwarmFx.SetArmyGrowFx();
        else if (SwarmFx.Exists() && boidCount > 0 && currentSwarmState != SwarmState.Split)
            SwarmFx.SetArmyShrinkFx(level);
        UpdateSpecialBoidPosition(level);
    }
}
