namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Swaps success and failure.</summary>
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
