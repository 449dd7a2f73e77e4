namespace Marchwyn.Engine;

/// <summary>A task made of others.</summary>
public abstract class TreeComposite : TreeTask
{
    internal List<TreeTask> Tasks { get; } = [];

    internal override void Leave()
    {
        base.Leave();
        foreach (var task in Tasks)
            task.Leave();
    }
}

/// <summary>Runs its tasks one after another while they succeed.</summary>
public class TreeSequence : TreeComposite
{
    private int next;

    protected override void Begin() => next = 0;

    protected override TreeResult Update()
    {
        for (; next < Tasks.Count; next++)
            if (Tasks[next].Tick() is var result and not TreeResult.Success)
                return result;
        return TreeResult.Success;
    }
}

/// <summary>Tries its tasks one after another until one doesn't fail.</summary>
public class TreeSelector : TreeComposite
{
    private int next;

    protected override void Begin() => next = 0;

    protected override TreeResult Update()
    {
        for (; next < Tasks.Count; next++)
            if (Tasks[next].Tick() is var result and not TreeResult.Failure)
                return result;
        return TreeResult.Failure;
    }
}

/// <summary>A selector that asks for its tasks' priorities first; equal ones keep their order.</summary>
public sealed class TreePrioritySelector : TreeComposite
{
    private readonly List<TreeTask> order = [];
    private int next;

    protected override void Begin()
    {
        next = 0;
        order.Clear();
        order.AddRange(Tasks);
        // few tasks: a stable insertion sort without garbage
        for (int i = 1; i < order.Count; i++)
            for (int k = i; k > 0 && Rank(order[k]) > Rank(order[k - 1]); k--)
                (order[k], order[k - 1]) = (order[k - 1], order[k]);
    }

    protected override TreeResult Update()
    {
        for (; next < order.Count; next++)
            if (order[next].Tick() is var result and not TreeResult.Failure)
                return result;
        return TreeResult.Failure;
    }

    /// <summary>A group is as urgent as the most urgent task right inside it.</summary>
    private static float Rank(TreeTask task)
    {
        float rank = task.Priority;
        if (task is TreeComposite group)
            foreach (var inner in group.Tasks)
                rank = Math.Max(rank, inner.Priority);
        return rank;
    }
}

/// <summary>Runs its tasks side by side: fails with the first that fails, succeeds when all have.</summary>
public sealed class TreeParallel : TreeComposite
{
    private readonly HashSet<TreeTask> done = [];

    protected override void Begin() => done.Clear();

    protected override TreeResult Update()
    {
        foreach (var task in Tasks)
        {
            if (done.Contains(task))
                continue;
            switch (task.Tick())
            {
                case TreeResult.Failure:
                    foreach (var other in Tasks)
                        other.Leave();
                    return TreeResult.Failure;
                case TreeResult.Success:
                    done.Add(task);
                    break;
            }
        }
        return done.Count == Tasks.Count ? TreeResult.Success : TreeResult.Running;
    }
}

/// <summary>Turns success into failure and back.</summary>
public sealed class TreeInverter : TreeSequence
{
    protected override TreeResult Update() => base.Update() switch
    {
        TreeResult.Success => TreeResult.Failure,
        TreeResult.Failure => TreeResult.Success,
        var running => running,
    };
}

/// <summary>Runs its tasks in a row and succeeds whatever they say.</summary>
public sealed class TreeSucceed : TreeSequence
{
    protected override TreeResult Update() => base.Update() == TreeResult.Running ? TreeResult.Running : TreeResult.Success;
}

/// <summary>Runs its tasks again and again, once a tick; with a number of times, it then succeeds.</summary>
public sealed class TreeRepeat : TreeSequence
{
    private int runs;

    /// <summary>0 = for ever.</summary>
    public int Times { get; set; }

    public bool IsEndedByFailure { get; set; }

    protected override void Begin()
    {
        runs = 0;
        base.Begin();
    }

    protected override TreeResult Update()
    {
        var result = base.Update();
        if (result == TreeResult.Running)
            return result;
        if (result == TreeResult.Failure && IsEndedByFailure)
            return result;
        base.Begin();
        return ++runs == Times ? TreeResult.Success : TreeResult.Running;
    }
}
