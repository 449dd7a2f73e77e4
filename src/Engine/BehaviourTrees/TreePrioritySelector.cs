namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>A selector that tries its children by descending priority; ties keep their order.</summary>
public sealed class TreePrioritySelector : TreeComposite
{
    private readonly List<TreeTask> order = [];
    private int next;

    protected override void Begin()
    {
        next = 0;
        order.Clear();
        order.AddRange(Children);
        // there are few children: a stable insertion sort doesn't allocate
        for (int i = 1; i < order.Count; i++)
        for (int k = i; k > 0 && GetPriority(order[k]) > GetPriority(order[k - 1]); k--)
            (order[k], order[k - 1]) = (order[k - 1], order[k]);
    }

    protected override TreeResult Update()
    {
        for (; next < order.Count; next++)
            if (order[next].Tick() is var result and not TreeResult.Failure)
                return result;
        return TreeResult.Failure;
    }

    /// <summary>A composite has the highest priority among itself and its direct children.</summary>
    private static float GetPriority(TreeTask task)
    {
        float priority = task.Priority;
        if (task is TreeComposite group)
            foreach (var inner in group.Children)
                priority = Math.Max(priority, inner.Priority);
        return priority;
    }
}
