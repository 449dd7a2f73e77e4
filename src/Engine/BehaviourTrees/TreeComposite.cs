namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>A task with child tasks.</summary>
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
