namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Whether a boolean of the tree holds.</summary>
public sealed class TreeIsTrue : TreeCondition
{
    public SharedBool What { get; set; } = new();

    protected override TreeResult Update() => What.Value ? TreeResult.Success : TreeResult.Failure;
}
