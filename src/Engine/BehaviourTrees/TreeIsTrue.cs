namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Succeeds if a boolean variable is true.</summary>
public sealed class TreeIsTrue : TreeCondition
{
    public SharedBool Variable { get; set; } = new();

    protected override TreeResult Update() => Variable.Value ? TreeResult.Success : TreeResult.Failure;
}
