namespace Marchwyn.Engine.Routines;

using Marchwyn.Engine.Objects;

/// <summary>A coroutine's handle. Stopping it after it has finished does nothing.</summary>
public sealed class Routine : IWaitable
{
    private readonly IEnumerator<Wait> steps;
    private bool isExecuting;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    /// <summary>Finished or stopped.</summary>
    public bool IsDone { get; private set; }

    internal Component Owner { get; }
    internal Wait CurrentWait { get; private set; }
    internal double DueTime { get; set; }

    /// <summary>The frame in which the current wait began; it can only end in a later one.</summary>
    internal int WaitStartFrame { get; set; }

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        if (!isExecuting)
            DisposeSteps();
    }

    /// <summary>Runs up to the next wait.</summary>
    internal void Resume()
    {
        isExecuting = true;
        try
        {
            if (steps.MoveNext())
                CurrentWait = steps.Current;
            else
                IsDone = true;
        }
        catch (Exception exception)
        {
            SafeCall.LogException(Owner, exception);
            IsDone = true;
        }
        isExecuting = false;
        if (IsDone)
            DisposeSteps();
    }

    private void DisposeSteps() => SafeCall.Run(Owner, steps, static (_, enumerator) => enumerator.Dispose());
}
