namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Routines;

public abstract partial class Component
{
    private RoutineRunner Routines => Object.World.Routines;
    private DelayedCalls Calls => Object.World.Calls;

    /// <summary>
    /// Runs the routine immediately up to its first wait. It stops when the object is deactivated or destroyed, but not
    /// when only this component is disabled.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps) => Routines.Start(this, steps);

    public void StopRoutines() => Routines.StopAll(this);

    /// <summary>Calls a method of this component by its name, once. The call survives deactivation.</summary>
    public void CallLater(string method, float seconds) => Calls.Add(this, method, seconds, 0);

    /// <summary>Calls a method at an interval of at least 0.01 s. Calls missed in a long frame are caught up.</summary>
    public void CallRepeatedly(string method, float delaySeconds, float intervalSeconds) =>
        Calls.Add(this, method, delaySeconds, Math.Max(intervalSeconds, 0.01f));

    public void CancelCalls(string method) => Calls.Cancel(this, method);

    public void CancelCalls() => Calls.CancelAll(this);

    public bool IsCallPending(string method) => Calls.IsPending(this, method);
}
