namespace Marchwyn.Engine.Routines;

using Marchwyn.Engine.Objects;

/// <summary>A coroutine's handle. Stopping it after it has finished does nothing.</summary>
public sealed class Routine : IFinishes
{
    private readonly IEnumerator<Wait> steps;
    private bool isInside;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    /// <summary>Finished or stopped.</summary>
    public bool IsDone { get; private set; }

    internal Component Owner { get; }
    internal Wait Waiting { get; private set; }
    internal double Due { get; set; }

    /// <summary>The frame in which the current wait began; it can only end in a later one.</summary>
    internal int WaitingSince { get; set; }

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        if (!isInside)
            Close();
    }

    /// <summary>Runs up to the next wait.</summary>
    internal void Resume()
    {
        isInside = true;
        try
        {
            if (steps.MoveNext())
                Waiting = steps.Current;
            else
                IsDone = true;
        }
        catch (Exception fault)
        {
            Guard.Report(Owner, fault);
            IsDone = true;
        }
        isInside = false;
        if (IsDone)
            Close();
    }

    private void Close() => Guard.Run(Owner, steps, static (_, rest) => rest.Dispose());
}
