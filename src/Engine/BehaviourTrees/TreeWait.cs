namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>Waits some seconds of game time, picked between two ends.</summary>
public sealed class TreeWait : TreeAction
{
    private double until;

    public SharedFloat Min { get; set; } = new();

    /// <summary>Smaller than <see cref="Min"/>: exactly that long.</summary>
    public SharedFloat Max { get; set; } = new();

    protected override void Begin() =>
        until = Time.After(RandomNumbers.Shared.Range(Min.Value, Math.Max(Min.Value, Max.Value)));

    protected override TreeResult Update() => Time.HasCome(until) ? TreeResult.Success : TreeResult.Running;
}
