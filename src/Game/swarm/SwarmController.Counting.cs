namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmStrength;

/// <summary>How many soldiers there are, and all that hangs on it.</summary>
public sealed partial class SwarmController
{
    private int boidCount;

    /// <summary>All soldiers; only a few of them are drawn. Level, labels, size and army follow, in a fixed order.</summary>
    public int BoidCount
    {
        get => boidCount;
        set
        {
            var (oldCount, oldLevel) = (boidCount, GetSwarmStrength());
            boidCount = value;
            int level = GetSwarmStrength();
            ShowCount(level);
            SwarmStrength.SetSwarmStrength(value, oldCount, TellLevel(oldCount, oldLevel, level));
            if (isControlSwarm && view.Owner is { IsLocal: true })
                OnPlayerSwarmBoidCountChanged?.Invoke(this);
            MoveBoidsIntoFormation();
            UpdateArmies();
            if (IsVisible && level != oldLevel)
                ShowLevelChange(level, level > oldLevel);
        }
    }

    public int GetCurrentBoidCount() => boidCount;

    public int GetSwarmStrength() => GetSwarmStrength(boidCount);

    /// <summary>The level, 0 to 9, that so many soldiers have.</summary>
    public static int GetSwarmStrength(int count) => SwarmStrength.GetSwarmStrength(count);

    private void ShowCount(int level)
    {
        var limits = Balancing.Instance.MaxCollectableBoids;
        int lower = limits[Math.Max(level - 1, 0)];
        SwarmCounterText.SetCounterText(boidCount);
        SwarmBoidCount.SetBoidCount(boidCount - lower, limits[level] - lower);
    }

    /// <summary>Only who can be seen makes something of it, and a split is no defeat.</summary>
    private SwarmStrengthChangeType TellLevel(int oldCount, int oldLevel, int level)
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

    private void UpdateArmies()
    {
        if (!ParentGroup.Exists())
            return;
        ParentGroup.UpdateGroupBoidCount();
        if (isControlSwarm && SwarmsController.Instance.Exists())
            SwarmsController.Instance.UpdateBotSwarms();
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
