namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Succeeds if a boolean variable is true.</summary>
public sealed class TreeIsTrue : TreeCondition
{
    public SharedBool What { get; set; } = new();

    protected override TreeResult Update() => What.Value ? TreeResult.Success : TreeResult.Failure;
}
