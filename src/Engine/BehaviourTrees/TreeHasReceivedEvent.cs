namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>
/// Succeeds once for a pending event and stores its arguments in the named variables. Of several events with that name,
/// the latest counts.
/// </summary>
public sealed class TreeHasReceivedEvent : TreeCondition
{
    public string Event { get; set; }

    /// <summary>Names of tree variables for the event's arguments, in their order.</summary>
    public List<string> Into { get; set; } = [];

    protected override TreeResult Update()
    {
        if (Tree.ConsumeEvent(Event) is not { } arguments)
            return TreeResult.Failure;
        for (int i = 0; i < Into.Count && i < arguments.Length; i++)
            Tree.SetVariable(Into[i], arguments[i]);
        return TreeResult.Success;
    }
}
