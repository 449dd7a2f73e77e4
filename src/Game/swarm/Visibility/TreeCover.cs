namespace Marchwyn.SwarmLogic;

/// <summary>
/// The trees that a swarm touches. They hide it when enough of their crowns cover it; the higher its level, the more it
/// needs.
/// </summary>
internal sealed class TreeCover
{
    private const float LevelExponent = 1.25f;

    /// <summary>The ids, and the ground behind the crowns.</summary>
    private readonly List<(int Id, Vector3 Ground)> hideInThisTrees = [];

    public int TreeCount => hideInThisTrees.Count;

    /// <summary>Whether a swarm of this place, size and level is hidden. A tree that only touches its rim doesn't count.</summary>
    public bool Hides(Vector3 center, float radius, int level)
    {
        int covering = 0;
        foreach (var (_, ground) in hideInThisTrees)
        {
            if (Helpers.In2dCircle(ground, center, radius))
                covering++;
        }
        return covering > MathF.Pow(level, LevelExponent);
    }

    /// <summary>False when the swarm touched this tree already.</summary>
    public bool Enter(int treeId, Vector3 coveredGround)
    {
        if (hideInThisTrees.Exists(tree => tree.Id == treeId))
            return false;
        hideInThisTrees.Add((treeId, coveredGround));
        return true;
    }

    public void Leave(int treeId) => hideInThisTrees.RemoveAll(tree => tree.Id == treeId);

    public void Clear() => hideInThisTrees.Clear();
}
