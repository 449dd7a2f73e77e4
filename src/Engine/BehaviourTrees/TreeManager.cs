namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>When the trees run by themselves.</summary>
public enum TreeUpdateInterval
{
    EveryFrame,
    SpecifySeconds,

    /// <summary>Never; the game ticks them.</summary>
    Manual,
}

/// <summary>Ticks trees on request, or all enabled trees by itself.</summary>
public sealed class TreeManager
{
    private readonly List<BehaviourTree> trees = [];
    private float nextUpdateTime;

    public TreeUpdateInterval UpdateInterval { get; set; } = TreeUpdateInterval.Manual;

    /// <summary>For <see cref="TreeUpdateInterval.SpecifySeconds"/>.</summary>
    public float UpdateIntervalSeconds { get; set; }

    public void Tick(BehaviourTree tree)
    {
        if (tree.Exists() && tree.Object.IsActive)
            tree.Tick();
    }

    internal void Add(BehaviourTree tree) => trees.Add(tree);

    internal void Remove(BehaviourTree tree) => trees.Remove(tree);

    internal void Update()
    {
        if (UpdateInterval == TreeUpdateInterval.Manual || Time.Now < nextUpdateTime)
            return;
        nextUpdateTime = UpdateInterval == TreeUpdateInterval.EveryFrame ? 0 : Time.Now + UpdateIntervalSeconds;
        // backwards, because a task may destroy trees
        for (int i = trees.Count - 1; i >= 0; i--)
        {
            if (i < trees.Count)
                Tick(trees[i]);
        }
    }
}
