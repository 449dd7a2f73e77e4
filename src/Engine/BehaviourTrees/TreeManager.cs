namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Objects;

/// <summary>Ticks given trees when it is told to.</summary>
public static class TreeManager
{
    public static void Tick(BehaviourTree tree)
    {
        if (tree.Exists() && tree.Object.IsActive)
            tree.Tick();
    }
}
