namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Repeats its children, once per tick; succeeds after <see cref="Times"/> runs.</summary>
public sealed class TreeRepeat : TreeSequence
{
    private int runs;

    /// <summary>0 = forever.</summary>
    public int Times { get; set; }

    public bool EndsOnFailure { get; set; }

    protected override void Begin()
    {
        runs = 0;
        base.Begin();
    }

    protected override TreeResult Update()
    {
        var result = base.Update();
        if (result == TreeResult.Running)
            return result;
        if (result == TreeResult.Failure && EndsOnFailure)
            return result;
        base.Begin();
        return ++runs == Times ? TreeResult.Success : TreeResult.Running;
    }
}
