namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Runs its tasks in a row and succeeds whatever they say.</summary>
public sealed class TreeSucceed : TreeSequence
{
    protected override TreeResult Update() =>
        base.Update() == TreeResult.Running ? TreeResult.Running : TreeResult.Success;
}
