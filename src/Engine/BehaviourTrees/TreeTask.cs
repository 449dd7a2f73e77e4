namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Objects;

/// <summary>What a task says when it was asked to go on.</summary>
public enum TreeResult
{
    Failure,
    Success,
    Running,
}

/// <summary>
/// One step of a behaviour tree. Its public slots (<see cref="SharedVariable{T}"/>) and settings are filled by the
/// layout. It lives as long as its tree and keeps its private values between ticks.
/// </summary>
public abstract class TreeTask
{
    private bool isGoingOn;

    protected internal BehaviourTree Tree { get; internal set; }
    protected SceneObject Object => Tree.Object;

    /// <summary>What a priority selector orders its children by, highest first.</summary>
    public virtual float Priority => 0;

    /// <summary>Called when the tree reaches the task anew, before the first update.</summary>
    protected virtual void Begin() { }

    protected abstract TreeResult Update();

    /// <summary>Called after the last update, also when the tree is disabled meanwhile.</summary>
    protected virtual void End() { }

    /// <summary>Back to its defaults.</summary>
    public virtual void Reset() { }

    internal TreeResult Tick()
    {
        // a task may disable its own tree: those after it are no longer asked
        if (!Tree.IsTreeEnabled)
            return TreeResult.Running;
        if (!isGoingOn)
        {
            isGoingOn = true;
            Begin();
        }
        var result = Update();
        if (result != TreeResult.Running)
            Leave();
        return result;
    }

    /// <summary>Gives up its place in the run.</summary>
    internal virtual void Leave()
    {
        if (!isGoingOn)
            return;
        isGoingOn = false;
        End();
    }
}

/// <summary>A task that does something.</summary>
public abstract class TreeAction : TreeTask;

/// <summary>A task that answers a question.</summary>
public abstract class TreeCondition : TreeTask;
