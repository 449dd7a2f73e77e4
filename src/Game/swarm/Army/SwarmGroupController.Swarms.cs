namespace Marchwyn.SwarmLogic;

// The army's swarms: the pool, merges, the soldier count and aggregate queries.
public sealed partial class SwarmGroupController
{
    private readonly SwarmPool swarmPool = new();
    private readonly ParkedBoids parkedBoids = new();
    private List<SwarmController> swarms = [];
    private ArmyCenter center;
    private int groupBoidCount;

    /// <summary>The army's label colour as the local player sees it.</summary>
    public Color GroupColor { get; private set; } = Color.White;

    [PublicAPI]
    public Vector3 GroupCenter
    {
        get => center.Position;
        set => center.Position = value;
    }

    /// <summary>The active swarms; the list itself.</summary>
    public List<SwarmController> GetSwarms() => swarms;

    /// <summary>The pooled swarms; the list itself.</summary>
    public List<SwarmController> GetSwarmPool() => swarmPool.Swarms;

    /// <summary>A swarm's owner can destroy its object alone; the army must not go on counting it.</summary>
    internal void RemoveDestroyedSwarm(SwarmController swarm)
    {
        GetSwarms().Remove(swarm);
        GetSwarmPool().Remove(swarm);
    }

    public int GetSwarmCount() => swarms.Count;

    public bool IsAlive() => swarms.Count > 0;

    public int GetGroupBoidCount() => groupBoidCount;

    /// <summary>The army's level, 0 to 9.</summary>
    public int GetGroupStrength() => SwarmStrength.GetSwarmStrength(groupBoidCount);

    public float GetWholeSwarmGroupRadius() => Balancing.Instance.SwarmRadius[GetGroupStrength()];

    /// <summary>The mean position of the swarms; the origin for an army without any.</summary>
    public Vector3 GetGroupCenter() => center.Update(swarms);

    /// <summary>One of the swarms is at most so far from the point; a fallen army is where it fell.</summary>
    internal bool IsNear(Vector3 point, float distance) =>
        swarms.Count == 0
            ? Helpers.In2dCircle(center.Position, point, distance)
            : swarms.Exists(swarm => Helpers.In2dCircle(swarm.GetSwarmPosition(), point, swarm.GetRadius() + distance));

    public Vector3 GetSwarmDirection() => swarms.Count > 0 ? swarms[0].GetSwarmDirection() : Vector3.Zero;

    public float GetAverangeSwarmSpeed() => swarms.AverageSpeed();

    public float GetWeakestSwarmStrength() => swarms.LevelRange().Min;

    public float GetStrongestSwarmStrength() => swarms.LevelRange().Max;

    public bool IsSwarmAtTarget() => swarms.Count == 0 || swarms[0].SwarmAtTarget;

    public bool IsWholeArmyHiddenInTrees() => swarms.TrueForAll(static swarm => swarm.IsHiddenInTrees);

    /// <inheritdoc cref="SwarmController.Cheer"/>
    public void Cheer(bool alsoRunning)
    {
        foreach (var swarm in swarms)
            swarm.Cheer(alsoRunning);
    }

    /// <summary>Activates a pooled swarm, for a split or a respawn.</summary>
    public SwarmController? AddSwarm(UnitValues unitValues, bool hasHero, bool respawn)
    {
        if (GetSwarmFromGroupPool() is not { } swarm)
            return null;
        swarm.InitSwarm(unitValues, SwarmTarget, isActive: true);
        swarm.HasHero = hasHero;
        if (respawn)
        {
            hero.Join(swarm);
            swarm.SetInvincible(GetInvincibleTimeForRespawn());
        }
        else
            swarm.UpdateCompleteBoidList();
        return swarm;
    }

    /// <summary>Moves the pooled swarm with the lowest id to the active swarms.</summary>
    public SwarmController? GetSwarmFromGroupPool()
    {
        var swarm = swarmPool.FindNext();
        if (swarm is null)
            DebugController.LogWarning($"{Name} has no swarm left in its pool");
        RemoveSwarmFromGroupPool(swarm);
        return swarm;
    }

    /// <summary>Finds a swarm, pooled or active, and moves nothing.</summary>
    public SwarmController? GetSwarmFromGroupPool(int swarmID)
    {
        if (swarmPool.Swarms.FindById(swarmID) is { } pooled)
            return pooled;
        foreach (var child in Object.Children)
        {
            if (child.IsActive && child.Get<SwarmController>() is { } swarm && swarm.GetSwarmId() == swarmID)
                return swarm;
        }
        return null;
    }

    /// <summary>The caller removes the swarm from the active swarms.</summary>
    public void AddSwarmToGroupPool(SwarmController swarm)
    {
        swarmPool.Add(swarm);
        if (SwarmsController.Instance.Exists())
            SwarmsController.Instance.RemoveDestroyedSwarmFromStayAwayList(swarm);
    }

    public void RemoveSwarmFromGroupPool(SwarmController? swarm)
    {
        if (swarm is null)
            return;
        swarmPool.Take(swarm);
        if (!swarms.Contains(swarm))
            swarms.Add(swarm);
    }

    public void FinishMergeSwarms(SwarmController survivor, SwarmController absorbed) =>
        networkSwarmGroup.SendMergeSwarms(survivor.GetSwarmId(), absorbed.GetSwarmId());

    public void RequestMergeSwarms(int survivingSwarmId, int absorbedSwarmId)
    {
        var survivor = FindSwarm(survivingSwarmId);
        var absorbed = FindSwarm(absorbedSwarmId);
        if (survivor is not null && absorbed is not null && survivor != absorbed)
        {
            survivor.AddBoidsAfterMerge(absorbed.GetCurrentBoidCount(), absorbed.GetBoids());
            absorbed.StopAndDeactivateSwarm(true, SwarmController.HitByType.None);
            survivor.CurrentSwarmState = SwarmController.SwarmState.Normal;
        }
        UpdateGroupBoidCount();
    }

    public void AddGroupPoolBoids(int swarmID, Boid boid) => parkedBoids.Add(swarmID, boid);

    public List<Boid>? GetGroupPoolBoids(int swarmID) => parkedBoids.Get(swarmID);

    public void RemoveBoidsFromGroupPool(int swarmID) => parkedBoids.Remove(swarmID);

    /// <summary>Recounts the soldiers of all swarms, and recolours the armies by their new levels.</summary>
    public void UpdateGroupBoidCount()
    {
        int oldCount = groupBoidCount;
        groupBoidCount = swarms.CountSoldiers();
        UpdateGroupSwarms();
        // the others' colours compare them with this army
        if (IsMine())
            SwarmsController.Instance.UpdateBotSwarms();
        if (oldCount != 0 && swarms.Count > 0)
            OnPlayerSwarmGroupSizeChanged?.Invoke(groupID, groupBoidCount, GroupColor);
        if (IsMine())
            OnSwarmGroupSizeChanged?.Invoke(oldCount, groupBoidCount);
        UpdateGroupStrength();
    }

    public void UpdateGroupStrength() =>
        OnSwarmGroupStrengthChanged?.Invoke(GetGroupStrength(), groupID, view.IsMine, isPlayerGroup);

    /// <summary>Updates the labels: red for an army stronger than the local player's, green for a weaker one.</summary>
    public void UpdateGroupSwarms()
    {
        GroupColor = Color.White;
        if (TutorialController.Instance.CurrentTutorialStep > TutorialSteps.IntroMatch && !IsMine())
        {
            var localArmy = SwarmsController.Instance.GetSwarmGroupByID(Multiplayer.Client.LocalPlayer.Actor);
            int localLevel = localArmy?.GetGroupStrength() ?? 0;
            int level = GetGroupStrength();
            GroupColor =
                localLevel < level ? Color.Red
                : localLevel > level ? Color.Green
                : Color.White;
        }
        foreach (var swarm in swarms)
            swarm.UpdateSwarmUI(groupBoidCount, GroupColor);
    }

    public void ShowHideSwarmUI(bool hide)
    {
        foreach (var swarm in swarms)
            swarm.HideSwarmUI(hide);
    }

    public void CheckShowHideSwarmGroupHidden() =>
        OnShowHideGroup?.Invoke(groupID, view.IsMine, isPlayerGroup, IsWholeArmyHiddenInTrees());

    /// <summary>Scores the soldiers that the army has gained.</summary>
    public void UpdateSwarmScore(int scoreToAdd, LeaderboardController.PointIncreaseSource source)
    {
        if (view.IsMine)
            AddToScoreboard(scoreToAdd, 0, 0, source);
    }

    /// <summary>Among the active swarms.</summary>
    private SwarmController? FindSwarm(int swarmId) => swarms.FindById(swarmId);
}
