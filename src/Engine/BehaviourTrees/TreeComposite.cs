namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>A task with child tasks.</summary>
public abstract class TreeComposite : TreeTask
{
    internal List<TreeTask> Children { get; } = [];

    internal override void Exit()
    {
        base.Exit();
        foreach (var task in Children)
            task.Exit();
    }
}
