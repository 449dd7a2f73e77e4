namespace Marchwyn.Engine;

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

/// <summary>How two numbers are compared.</summary>
public enum Comparison { Less, LessOrEqual, Equal, NotEqual, GreaterOrEqual, Greater }

/// <summary>Compares two numbers of the tree.</summary>
public sealed class TreeCompare : TreeCondition
{
    public SharedFloat Left { get; set; } = new();
    public SharedFloat Right { get; set; } = new();
    public Comparison Is { get; set; } = Comparison.Equal;

    protected override TreeResult Update()
    {
        float left = Left.Value, right = Right.Value;
        bool holds = Is switch
        {
            Comparison.Less => left < right,
            Comparison.LessOrEqual => left <= right,
            Comparison.Equal => left == right,
            Comparison.NotEqual => left != right,
            Comparison.GreaterOrEqual => left >= right,
            _ => left > right,
        };
        return holds ? TreeResult.Success : TreeResult.Failure;
    }
}

/// <summary>Whether a boolean of the tree holds.</summary>
public sealed class TreeIsTrue : TreeCondition
{
    public SharedBool What { get; set; } = new();

    protected override TreeResult Update() => What.Value ? TreeResult.Success : TreeResult.Failure;
}

/// <summary>
/// Succeeds once for an event that has arrived since the last look, and stores what came with it in the named
/// variables. Of several, the latest counts.
/// </summary>
public sealed class TreeHasReceivedEvent : TreeCondition
{
    public string Event { get; set; }

    /// <summary>Names of tree variables for the event's arguments, in their order.</summary>
    public List<string> Into { get; set; } = [];

    protected override TreeResult Update()
    {
        if (Tree.TakeEvent(Event) is not { } arguments)
            return TreeResult.Failure;
        for (int i = 0; i < Into.Count && i < arguments.Length; i++)
            Tree.SetVariable(Into[i], arguments[i]);
        return TreeResult.Success;
    }
}
