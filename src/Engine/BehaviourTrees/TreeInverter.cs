namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Turns success into failure and back.</summary>
public sealed class TreeInverter : TreeSequence
{
    protected override TreeResult Update() =>
        base.Update() switch
        {
            TreeResult.Success => TreeResult.Failure,
            TreeResult.Failure => TreeResult.Success,
            var running => running,
        };
}
