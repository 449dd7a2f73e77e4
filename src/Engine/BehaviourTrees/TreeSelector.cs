namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>Tries its children in order until one doesn't fail.</summary>
public class TreeSelector : TreeComposite
{
    private int next;

    protected override void Begin() => next = 0;

    protected override TreeResult Update()
    {
        for (; next < Children.Count; next++)
            if (Children[next].Tick() is var result and not TreeResult.Failure)
                return result;
        return TreeResult.Failure;
    }
}
