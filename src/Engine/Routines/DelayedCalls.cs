/*
 * Pending calls are kept sorted by due time, so Update only looks at the front of the list. Update
 * removes a call before invoking it and inserts it again if it repeats. Meanwhile the call is held
 * in a field, through which Add and Cancel recognise that they run inside it.
 */
namespace Marchwyn.Engine.Routines;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Calls methods by name after a delay; calls due at the same time run in scheduling order.</summary>
internal sealed class DelayedCalls
{
    private readonly List<Call> pending = [];
    private Call? current;
    private bool isCurrentCancelled;

    private readonly record struct Call(Component Target, string Method, float Interval, double DueTime);

    public void Add(Component target, string method, float seconds, float interval)
    {
        if (target.IsDestroyed)
            return;
        if (!MethodInvoker.HasParameterless(target, method))
        {
            Log.Warning($"{target}: there is no method '{method}' without parameters to call later");
            return;
        }
        // a call that reschedules itself without a delay waits for the next frame, or the loop would never end
        double minDelay = current is null ? 0 : Clock.MinDelay;
        Insert(new Call(target, method, interval, Time.After(Math.Max(seconds, minDelay))));
    }

    /// <summary>Cancels the calls of one name, or all of the component for null.</summary>
    public void Cancel(Component target, string? method)
    {
        // The running call is no longer in the list, so only this flag keeps Update from inserting
        // it again.
        if (current is { } running && Matches(running, target, method))
            isCurrentCancelled = true;
        for (int i = pending.Count - 1; i >= 0; i--)
            if (Matches(pending[i], target, method))
                pending.RemoveAt(i);
    }

    public void CancelAll(Component target) => Cancel(target, null);

    public bool IsPending(Component target, string method)
    {
        // The running call doesn't count, even if it will repeat.
        foreach (var call in pending)
            if (Matches(call, target, method))
                return true;
        return false;
    }

    public void Clear() => pending.Clear();

    public void Update()
    {
        while (pending.Count > 0 && Time.IsDue(pending[0].DueTime))
        {
            var call = pending[0];
            pending.RemoveAt(0);
            (current, isCurrentCancelled) = (call, false);
            MethodInvoker.TryCall(call.Target, call.Method, null);
            current = null;
            // An interval of 0 means a single call.
            if (call.Interval == 0 || isCurrentCancelled || call.Target.IsDestroyed)
                continue;
            // Counts from the due time, not from now, so lateness doesn't add up: a call due at
            // 1.0 with interval 0.5 that runs at 1.03 is next due at 1.5.
            Insert(call with { DueTime = Math.Round(call.DueTime + call.Interval, 5) });
        }
    }

    private static bool Matches(Call call, Component target, string? method) =>
        call.Target == target && (method is null || call.Method == method);

    private void Insert(Call call)
    {
        int index = pending.Count;
        // Stops behind equal times: among 1, 2, 2, 3 a new 2 gets index 3.
        while (index > 0 && pending[index - 1].DueTime > call.DueTime)
            index--;
        pending.Insert(index, call);
    }
}
