namespace Marchwyn.AI;

/// <summary>
/// Ticks the bots' behaviour trees round-robin on the master: at most one tree per fixed step, each about five times a
/// second.
/// </summary>
public sealed partial class AiController : Component
{
    private int nextTickIndex;
    private float lastTickTime;

    public static AiController Instance { get; private set; }

    /// <summary>Whether trees are pooled and reused.</summary>
    public bool PoolAiBehaviourTrees { get; set; } = true;

    public Template BotAi { get; set; }
    public Template BotAiLowPerfDevices { get; set; }
    public Template TutorialAi { get; set; }

    /// <summary>Seconds in which every tree is ticked once.</summary>
    public float BehaviourTreeTickRate { get; set; } = 0.2f;

    public bool IsDebug { get; set; }

    /// <summary>The probability of each bot strength at this player level.</summary>
    public static BotAiLevelProbability[] GetBotAiProbabilitiesForPlayerLevel(int playerLevel)
    {
        var rows = Balancing.Instance.PlayerLevels;
        int row = rows.Length - 1;
        while (row > 0 && rows[row].Level > playerLevel)
            row--;
        return rows[row].AvailableAis;
    }

    public void CheckTickBehaviourTrees()
    {
        if (TimeController.Instance.IsGameRunning && Multiplayer.Client is { IsInRoom: true, IsMaster: true })
            TickBehaviorTrees(
                TutorialController.Instance.IsInTutorial ? AiBehaviourTreeType.TutorialAi : AiBehaviourTreeType.MainAi
            );
    }

    /// <summary>Seconds between two ticks when this many trees are active.</summary>
    public float GetTickInterval(int activeBehaviourTrees) => 1 / (activeBehaviourTrees / BehaviourTreeTickRate);

    protected override void Created() => Instance = this;

    protected override void Started()
    {
        if (PoolAiBehaviourTrees)
            GetBehaviourTreePoolOfType(
                TutorialController.Instance.IsInTutorial ? AiBehaviourTreeType.TutorialAi : AiBehaviourTreeType.MainAi
            );
    }

    protected override void FixedStep() => CheckTickBehaviourTrees();

    private void TickBehaviorTrees(AiBehaviourTreeType type)
    {
        var pool = GetBehaviourTreePoolOfType(type);
        int active = GetNumberOfActiveBehaviourTrees(pool);
        if (active == 0)
            return;
        float interval = GetTickInterval(active);
        float due = lastTickTime + interval;
        if (Time.FixedNow < due || !TickNext(pool))
            return;
        // more than an interval late: missed ticks are dropped, not caught up in a burst
        lastTickTime = Time.FixedNow - due >= interval ? Time.FixedNow : due;
    }

    private bool TickNext(List<PooledBehaviourTree> pool)
    {
        for (int i = 0; i < pool.Count; i++)
        {
            // the index may come from a longer pool
            var tree = pool[nextTickIndex % pool.Count];
            nextTickIndex = (nextTickIndex + 1) % pool.Count;
            if (!tree.IsUsed)
                continue;
            TreeManager.Tick(tree.BehaviorTree);
            return true;
        }
        return false;
    }
}
