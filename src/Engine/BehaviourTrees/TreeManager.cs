namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Objects;

/// <summary>Ticks trees on request.</summary>
public static class TreeManager
{
    public static void Tick(BehaviourTree tree)
    {
        if (tree.Exists() && tree.Object.IsActive)
            tree.Tick();
    }
}
