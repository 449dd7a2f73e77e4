namespace Marchwyn.AI;

public sealed partial class AiController
{
    private readonly List<PooledBehaviourTree> behaviourTreePoolMainAi = [];
    private readonly List<PooledBehaviourTree> behaviourTreePoolTutorialAi = [];

    /// <summary>The full tree, or the reduced one for slow devices.</summary>
    public Template GetMainAi() => OptionController.Instance.IsSmartAiEnabled() ? BotAi : BotAiLowPerfDevices;

    public AiBehaviourTreeType GetAiType() =>
        TutorialController.Instance.CurrentTutorialStep < TutorialSteps.FirstRegularMatch
            ? AiBehaviourTreeType.TutorialAi
            : AiBehaviourTreeType.MainAi;

    /// <summary>Takes a free tree and marks it as used. The pool grows when all are in use.</summary>
    public PooledBehaviourTree? GetFreePooledBehaviourTree(AiBehaviourTreeType type)
    {
        var pool = GetBehaviourTreePoolOfType(type);
        var freeTree = pool.FindLast(static tree => !tree.IsUsed);
        if (freeTree is null)
        {
            DebugController.LogWarning("No free BehaviorTree was found, add new cached Behavior Tree!");
            freeTree = CreateNewPooledBehaviourTree(type, pool.Count);
            pool.Add(freeTree);
        }
        freeTree.IsUsed = true;
        return freeTree;
    }

    public SceneObject CreateTreeObject(AiBehaviourTreeType type) =>
        (type == AiBehaviourTreeType.TutorialAi ? TutorialAi : GetMainAi()).Create();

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
            BehaviorTree = treeObject.GetRequired<BehaviourTree>(),
        };
        pooled.BehaviorTree.DisableTree();
        return pooled;
    }
}
