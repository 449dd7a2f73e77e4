namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Runs its children as a sequence and succeeds even if one fails.</summary>
public sealed class TreeSucceed : TreeSequence
{
    protected override TreeResult Update() =>
        base.Update() == TreeResult.Running ? TreeResult.Running : TreeResult.Success;
}
