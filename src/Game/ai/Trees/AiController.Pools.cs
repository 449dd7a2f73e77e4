/*
 * Keeps behaviour trees for reuse, so that a bot need not create one each time.
 * GetFreePooledBehaviourTree hands out a tree and RepoolBehaviourTree takes it back; IsUsed alone
 * tells which trees are taken, and the ticking skips the others. Both the hand-out and the ticking
 * get their list from GetBehaviourTreePoolOfType, which fills an empty pool first.
 */
namespace Marchwyn.AI;

// The pools of the bots' trees, one for each kind.
public sealed partial class AiController
{
    private readonly List<PooledBehaviourTree> behaviourTreePoolMainAi = [];
    private readonly List<PooledBehaviourTree> behaviourTreePoolTutorialAi = [];

    public static int GetNumberOfActiveBehaviourTrees(List<PooledBehaviourTree> pool)
    {
        int active = 0;
        foreach (var tree in pool)
            if (tree.IsUsed)
                active++;
        return active;
    }

    /// <summary>The full tree, or the reduced one for slow devices.</summary>
    public Template GetMainAi() => OptionController.Instance.IsSmartAiEnabled() ? BotAi : BotAiLowPerfDevices;

    public AiBehaviourTreeType GetAiType() =>
        TutorialController.Instance.CurrentTutorialStep < TutorialSteps.FirstRegularMatch
            ? AiBehaviourTreeType.TutorialAi
            : AiBehaviourTreeType.MainAi;

    /// <summary>Takes a free tree and marks it as used. The pool grows when all are in use.</summary>
    public PooledBehaviourTree? GetFreePooledBehaviourTree(AiBehaviourTreeType type)
    {
        if (GetBehaviourTreePoolOfType(type) is not { } pool)
            return null;
        // Searches from the end: with three trees of which the last is used, the middle one is
        // taken.
        var freeTree = pool.FindLast(static tree => !tree.IsUsed);
        if (freeTree is null)
        {
            DebugController.LogWarning("No free BehaviorTree was found, add new cached Behavior Tree!");
            // The count before adding is the new tree's index, so the numbering in the names goes
            // on without a gap.
            freeTree = CreateNewPooledBehaviourTree(type, pool.Count);
            pool.Add(freeTree);
        }
        // Only the mark is set here. Trees are created and repooled disabled, so enabling one is
        // left to the caller.
        freeTree.IsUsed = true;
        return freeTree;
    }

    /// <summary>
    /// Null, or a tree whose object is gone, is ignored. Otherwise the tree goes back under this
    /// controller, away from the parent its user gave it.
    /// </summary>
    public void RepoolBehaviourTree(PooledBehaviourTree? pooledTree)
    {
        if (pooledTree is null || !pooledTree.BotAiGo.Exists())
            return;
        pooledTree.IsUsed = false;
        pooledTree.BotAiGo.SetParent(Object);
        // the tree must find its next army, and must not keep the last match alive
        pooledTree.BehaviorTree.ClearObjectVariables();
        pooledTree.BehaviorTree.DisableTree();
        if (IsDebug)
            DebugController.Log($"{Time.Now} | Repooled free AI Behaviour Tree");
    }

    /// <summary>The pool is filled when it is first asked for, with a tree for each bot of a full room.</summary>
    public List<PooledBehaviourTree>? GetBehaviourTreePoolOfType(AiBehaviourTreeType type)
    {
        // One place in the room is left out: a room of 10 gives 9 trees. A room of 1 gives none,
        // and GetFreePooledBehaviourTree then adds the first.
        var (pool, roomSize) = type switch
        {
            AiBehaviourTreeType.MainAi => (behaviourTreePoolMainAi, Balancing.Instance.MaxPlayersPerRoomCount),
            AiBehaviourTreeType.TutorialAi => (
                behaviourTreePoolTutorialAi,
                Balancing.Instance.TutorialMaxPlayersPerRoomCount
            ),
            _ => (null, 0),
        };
        if (pool is null)
            DebugController.LogError($"Unable to get BehaviorTreeCache for unknown type '{type}'");
        else if (pool.Count == 0)
            pool.AddRange(CreateNewBehaviourTreePoolOfType(roomSize - 1, type));
        // This is the pool's own list, not a copy; adding a tree to it makes the pool grow. It is
        // null only for an unknown type.
        return pool;
    }

    public List<PooledBehaviourTree> CreateNewBehaviourTreePoolOfType(int size, AiBehaviourTreeType type)
    {
        var pool = new List<PooledBehaviourTree>();
        for (int i = 0; i < size; i++)
            pool.Add(CreateNewPooledBehaviourTree(type, i));
        return pool;
    }

    /// <summary>
    /// The smart AI option is read now, for the template and for the name. Trees already in the
    /// pool keep the template they were made from when the option changes.
    /// </summary>
    public PooledBehaviourTree CreateNewPooledBehaviourTree(AiBehaviourTreeType type, int index)
    {
        var treeObject = CreateTreeObject(type);
        treeObject.Name =
            type == AiBehaviourTreeType.TutorialAi
                ? $"_{index}"
                : $"PooledAI_{(OptionController.Instance.IsSmartAiEnabled() ? "MainAi" : "MainAi_Cut")}_{index}";
        treeObject.SetParent(Object);
        var pooled = new PooledBehaviourTree
        {
            Type = type,
            BotAiGo = treeObject,
            BehaviorTree = treeObject.GetRequired<BehaviourTree>(),
        };
        pooled.BehaviorTree.DisableTree();
        return pooled;
    }

    public SceneObject CreateTreeObject(AiBehaviourTreeType type) =>
        (type == AiBehaviourTreeType.TutorialAi ? TutorialAi : GetMainAi()).Create();

    /// <summary>Destroys the pool's trees, those in use too.</summary>
    public static void EmptyBehaviourTreePool(List<PooledBehaviourTree> pool)
    {
        foreach (var tree in pool)
        {
            // The tree and its object are checked separately, since either may be gone already.
            if (tree.BehaviorTree.Exists())
                tree.BehaviorTree.DisableTree();
            if (tree.BotAiGo.Exists())
                tree.BotAiGo.Destroy();
        }
        // Drops the references to destroyed trees. An empty pool is filled anew when it is next
        // asked for.
        pool.Clear();
    }
}
