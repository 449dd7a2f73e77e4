namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Runs its children in parallel: fails as soon as one fails, succeeds when all have succeeded.</summary>
public sealed class TreeParallel : TreeComposite
{
    private readonly HashSet<TreeTask> done = [];

    protected override void Begin() => done.Clear();

    protected override TreeResult Update()
    {
        foreach (var task in Children)
        {
            if (done.Contains(task))
                continue;
            switch (task.Tick())
            {
                case TreeResult.Failure:
                    foreach (var other in Children)
                        other.Exit();
                    return TreeResult.Failure;
                case TreeResult.Success:
                    done.Add(task);
                    break;
            }
        }
        return done.Count == Children.Count ? TreeResult.Success : TreeResult.Running;
    }
}
