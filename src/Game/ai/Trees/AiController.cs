namespace Marchwyn.AI;

/// <summary>
/// Ticks the bots' behaviour trees round-robin on the master: at most one tree per fixed step, each about five times a
/// second.
/// </summary>
public sealed partial class AiController : Component
{
    private int nextTickIndex;
    private float lastTickTime;

    // for the debug log
    private int ticksCounted;
    private float secondsCounted;

    public static AiController Instance { get; private set; }

    /// <summary>Whether trees are pooled and reused. Trees outside the pools are not ticked manually.</summary>
    public bool PoolAiBehaviourTrees { get; set; } = true;

    public Template BotAi { get; set; }
    public Template BotAiLowPerfDevices { get; set; }
    public Template TutorialAi { get; set; }

    /// <summary>Manual means that this controller ticks the trees in turn.</summary>
    public TreeUpdateInterval UpdateIntervalType { get; set; } = TreeUpdateInterval.Manual;

    /// <summary>Seconds in which every tree is ticked once.</summary>
    public float BehaviourTreeTickRate { get; set; } = 0.2f;

    public bool IsDebug { get; set; }

    private static AiBehaviourTreeType TickedAiType =>
        TutorialController.Instance.IsInTutorial ? AiBehaviourTreeType.TutorialAi : AiBehaviourTreeType.MainAi;

    /// <summary>The probability of each bot strength at this player level.</summary>
    public static BotAiLevelProbability[] GetBotAiProbabilitiesForPlayerLevel(int playerLevel)
    {
        var rows = Balancing.Instance.PlayerLevels;
        int row = rows.Length - 1;
        while (row > 0 && rows[row].Level > playerLevel)
            row--;
        return rows[row].AvailableAis;
    }

    /// <summary>Passes the update mode and the tick rate on to the engine.</summary>
    public void SetBehaviourManageUpdateIntervalTyp()
    {
        var manager = World.Current.Trees;
        (manager.UpdateInterval, manager.UpdateIntervalSeconds) = (UpdateIntervalType, BehaviourTreeTickRate);
        if (IsDebug)
            DebugController.Log($"{Time.Now} | Behaviour trees: {UpdateIntervalType}, every {BehaviourTreeTickRate} s");
    }

    public void CheckTickBehaviourTrees()
    {
        if (!TimeController.Instance.IsGameRunning || Multiplayer.Client is not { IsInRoom: true, IsMaster: true })
            return;
        TickBehaviorTrees(TickedAiType);
        if (IsDebug)
            LogTicks();
    }

    /// <summary>Ticks the next tree of this kind, if it is due.</summary>
    public void TickBehaviorTrees(AiBehaviourTreeType type)
    {
        if (GetBehaviourTreePoolOfType(type) is not { } pool)
            return;
        int active = GetNumberOfActiveBehaviourTrees(pool);
        if (active == 0)
            return;
        float interval = GetTickInterval(active);
        float due = lastTickTime + interval;
        // the index may come from a longer pool
        if (Time.FixedNow < due || !TickBehaviorTreeAtIndex(pool, nextTickIndex % pool.Count))
            return;
        ticksCounted++;
        // more than an interval late: missed ticks are dropped, not caught up in a burst
        lastTickTime = Time.FixedNow - due >= interval ? Time.FixedNow : due;
    }

    /// <summary>Ticks the first used tree from this index on; false if there is none.</summary>
    public bool TickBehaviorTreeAtIndex(List<PooledBehaviourTree> pool, int index)
    {
        if (index >= pool.Count)
        {
            DebugController.LogWarning($"Unable to tick BehaviourTree at index {index}, there are only {pool.Count}!");
            return false;
        }
        nextTickIndex = index;
        for (int i = 0; i < pool.Count; i++)
        {
            var tree = pool[nextTickIndex];
            nextTickIndex = GetNextTickIndex(pool);
            if (!tree.IsUsed)
                continue;
            World.Current.Trees.Tick(tree.BehaviorTree);
            return true;
        }
        return false;
    }

    public int GetNextTickIndex(List<PooledBehaviourTree> pool) => (nextTickIndex + 1) % pool.Count;

    /// <summary>Seconds between two ticks when this many trees are active.</summary>
    public float GetTickInterval(int activeBehaviourTrees) => 1 / (activeBehaviourTrees / BehaviourTreeTickRate);

    public int GetTicksPerSeconds(AiBehaviourTreeType type) =>
        GetBehaviourTreePoolOfType(type) is { } pool
            ? (int)(GetNumberOfActiveBehaviourTrees(pool) / BehaviourTreeTickRate)
            : 0;

    protected override void Created() => Instance = this;

    protected override void Started()
    {
        if (PoolAiBehaviourTrees)
            GetBehaviourTreePoolOfType(TickedAiType);
        SetBehaviourManageUpdateIntervalTyp();
    }

    protected override void FixedStep()
    {
        if (UpdateIntervalType == TreeUpdateInterval.Manual)
            CheckTickBehaviourTrees();
    }

    protected override void Destroyed()
    {
        EmptyBehaviourTreePool(behaviourTreePoolMainAi);
        EmptyBehaviourTreePool(behaviourTreePoolTutorialAi);
    }

    private void LogTicks()
    {
        secondsCounted += Time.Delta;
        if (secondsCounted < 1)
            return;
        DebugController.Log(
            $"{Time.Now} | {ticksCounted}/{GetTicksPerSeconds(TickedAiType)} Ticks in {secondsCounted}s"
        );
        (ticksCounted, secondsCounted) = (0, 0);
    }
}
