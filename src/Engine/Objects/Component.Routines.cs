namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Routines;

public abstract partial class Component
{
    private RoutineRunner Routines => Object.World.Routines;
    private DelayedCalls Calls => Object.World.Calls;

    /// <summary>
    /// Runs the routine at once up to its first wait. It ends for good when the object is deactivated or destroyed,
    /// and goes on while this component alone is disabled.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps) => Routines.Start(this, steps);

    public void StopRoutines() => Routines.StopAll(this);

    /// <summary>Calls a method of this component by its name, once. The call survives deactivation.</summary>
    public void CallLater(string method, float seconds) => Calls.Add(this, method, seconds, 0);

    /// <summary>A call every so many seconds, at least a hundredth; what a long frame swallows is made up for.</summary>
    public void CallRepeatedly(string method, float firstSeconds, float everySeconds) =>
        Calls.Add(this, method, firstSeconds, Math.Max(everySeconds, 0.01f));

    public void CancelCalls(string method) => Calls.Cancel(this, method);

    public void CancelCalls() => Calls.CancelAll(this);

    public bool IsCallPending(string method) => Calls.IsPending(this, method);
}
