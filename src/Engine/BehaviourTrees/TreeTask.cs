namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Objects;

/// <summary>The status that a task returns from a tick.</summary>
public enum TreeResult
{
    Failure,
    Success,
    Running,
}

/// <summary>
/// A node of a behaviour tree. The layout fills its public slots (<see cref="SharedVariable{T}"/>) and settings. It
/// lives as long as its tree and keeps its state between ticks.
/// </summary>
public abstract class TreeTask
{
    private bool isRunning;

    protected internal BehaviourTree Tree { get; internal set; }
    protected SceneObject Object => Tree.Object;

    /// <summary>What a priority selector orders its children by, highest first.</summary>
    public virtual float Priority => 0;

    /// <summary>Called each time the task is entered, before the first update.</summary>
    protected virtual void Begin() { }

    protected abstract TreeResult Update();

    /// <summary>Called after the last update, or when the task is aborted.</summary>
    protected virtual void End() { }

    /// <summary>Restores the task's defaults.</summary>
    [PublicAPI]
    public virtual void Reset() { }

    internal TreeResult Tick()
    {
        // a task may disable its own tree; the remaining tasks are then not ticked
        if (!Tree.IsTreeEnabled)
            return TreeResult.Running;
        if (!isRunning)
        {
            isRunning = true;
            Begin();
        }
        var result = Update();
        if (result != TreeResult.Running)
            Exit();
        return result;
    }

    /// <summary>Ends the task if it is running.</summary>
    internal virtual void Exit()
    {
        if (!isRunning)
            return;
        isRunning = false;
        End();
    }
}

/// <summary>A task that does something.</summary>
public abstract class TreeAction : TreeTask;

/// <summary>A task that answers a question.</summary>
public abstract class TreeCondition : TreeTask;
