namespace Marchwyn.AI;

public sealed partial class AiController
{
    private readonly List<PooledBehaviourTree> behaviourTreePoolMainAi = [];
    private readonly List<PooledBehaviourTree> behaviourTreePoolTutorialAi = [];

    /// <summary>The full tree, or one that a weak machine can bear.</summary>
    public Template GetMainAi() => OptionController.Instance.IsSmartAiEnabled() ? BotAi : BotAiLowPerfDevices;

    public AiBehaviourTreeType GetAiType() =>
        TutorialController.Instance.CurrentTutorialStep < 6
            ? AiBehaviourTreeType.TutorialAi
            : AiBehaviourTreeType.MainAi;

    /// <summary>A free tree, marked as used. When all are in use there will be one more.</summary>
    public PooledBehaviourTree? GetFreePooledBehaviourTree(AiBehaviourTreeType type)
    {
        var pool = GetBehaviourTreePoolOfType(type);
        var free = pool.FindLast(static tree => !tree.IsUsed);
        if (free is null)
        {
            DebugController.LogWarning("No free BehaviorTree was found, add new cached Behavior Tree!");
            free = CreateNewPooledBehaviourTree(type, pool.Count);
            pool.Add(free);
        }
        free.IsUsed = true;
        return free;
    }

    public SceneObject CreateTreeObject(AiBehaviourTreeType type) =>
        (type == AiBehaviourTreeType.TutorialAi ? TutorialAi : GetMainAi()).Create();

    public void RepoolBehaviourTree(PooledBehaviourTree? pooledTree)
    {
        if (pooledTree is null || !pooledTree.BotAiGo.Exists())
            return;
        pooledTree.IsUsed = false;
        pooledTree.BotAiGo.SetParent(Object);
        // so that the tree looks for its next army, and the last match can end
        pooledTree.BehaviorTree.ForgetObjects();
        pooledTree.BehaviorTree.DisableTree();
        if (IsDebug)
            DebugController.Log($"{Time.Now} | Repooled free AI Behaviour Tree");
    }

    public List<PooledBehaviourTree> GetBehaviourTreePoolOfType(AiBehaviourTreeType type)
    {
        bool isTutorial = type == AiBehaviourTreeType.TutorialAi;
        var pool = isTutorial ? behaviourTreePoolTutorialAi : behaviourTreePoolMainAi;
        int size =
            (isTutorial ? Balancing.Instance.TutorialMaxPlayersPerRoomCount : Balancing.Instance.MaxPlayersPerRoomCount)
            - 1;
        if (pool.Count == 0)
            for (int i = 0; i < size; i++)
                pool.Add(CreateNewPooledBehaviourTree(type, i));
        return pool;
    }

    public static int GetNumberOfActiveBehaviourTrees(List<PooledBehaviourTree> pool)
    {
        int active = 0;
        foreach (var tree in pool)
            if (tree.IsUsed)
                active++;
        return active;
    }

    private PooledBehaviourTree CreateNewPooledBehaviourTree(AiBehaviourTreeType type, int index)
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
            BehaviorTree = treeObject.Need<BehaviourTree>(),
        };
        pooled.BehaviorTree.DisableTree();
        return pooled;
    }
}
