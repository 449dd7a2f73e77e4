namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Runs its children in order while they succeed.</summary>
public class TreeSequence : TreeComposite
{
    private int next;

    protected override void Begin() => next = 0;

    protected override TreeResult Update()
    {
        for (; next < Children.Count; next++)
            if (Children[next].Tick() is var result and not TreeResult.Success)
                return result;
        return TreeResult.Success;
    }
}
