namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>Waits a random number of seconds of game time.</summary>
public sealed class TreeWait : TreeAction
{
    private double until;

    public SharedFloat Min { get; set; } = new();

    /// <summary>If smaller than <see cref="Min"/>, the wait is exactly <see cref="Min"/>.</summary>
    public SharedFloat Max { get; set; } = new();

    protected override void Begin() =>
        until = Time.After(RandomNumbers.Shared.Range(Min.Value, Math.Max(Min.Value, Max.Value)));

    protected override TreeResult Update() => Time.IsDue(until) ? TreeResult.Success : TreeResult.Running;
}
