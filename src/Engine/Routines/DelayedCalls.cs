namespace Marchwyn.Engine.Routines;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Calls methods by name after a delay; calls due at the same time run in scheduling order.</summary>
internal sealed class DelayedCalls
{
    private readonly List<Call> pending = [];
    private Call? current;

    private sealed record Call(Component Target, string Method, float Every)
    {
        public double Due { get; set; }
        public bool IsCancelled { get; set; }
    }

    public void Add(Component target, string method, float seconds, float every)
    {
        if (target.IsGone)
            return;
        if (!MethodCalls.Knows(target, method))
        {
            Log.Warning($"{target}: there is no method '{method}' without parameters to call later");
            return;
        }
        // a call that reschedules itself without a delay waits for the next frame, or the loop would never end
        double least = current is null ? 0 : Clock.Instant;
        Insert(new Call(target, method, every) { Due = Time.After(Math.Max(seconds, least)) });
    }

    /// <summary>Cancels the calls of one name, or all of the component for null.</summary>
    public void Cancel(Component target, string? method)
    {
        if (current is { } running && IsMeant(running, target, method))
            running.IsCancelled = true;
        for (int i = pending.Count - 1; i >= 0; i--)
            if (IsMeant(pending[i], target, method))
                pending.RemoveAt(i);
    }

    public void CancelAll(Component target) => Cancel(target, null);

    public bool IsPending(Component target, string method) =>
        pending.Exists(call => call.Target == target && call.Method == method);

    public void Clear() => pending.Clear();

    public void Run()
    {
        while (pending.Count > 0 && Time.HasCome(pending[0].Due))
        {
            var call = pending[0];
            pending.RemoveAt(0);
            current = call;
            MethodCalls.TryCall(call.Target, call.Method, null);
            current = null;
            if (call.Every == 0 || call.IsCancelled || call.Target.IsGone)
                continue;
            call.Due = Math.Round(call.Due + call.Every, 5);
            Insert(call);
        }
    }

    private static bool IsMeant(Call call, Component target, string? method) =>
        call.Target == target && (method is null || call.Method == method);

    private void Insert(Call call)
    {
        int place = pending.Count;
        while (place > 0 && pending[place - 1].Due > call.Due)
            place--;
        pending.Insert(place, call);
    }
}
