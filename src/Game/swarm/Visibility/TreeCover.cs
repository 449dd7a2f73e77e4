namespace Marchwyn.SwarmLogic;

/// <summary>
/// The trees that a swarm stands in. Enough of them hide it; the higher its level, the more it needs.
/// </summary>
internal sealed class TreeCover
{
    private const float LevelExponent = 1.25f;

    private readonly List<int> hideInThisTrees = [];

    public int TreeCount => hideInThisTrees.Count;

    public bool IsEnoughFor(int level) => TreeCount > MathF.Pow(level, LevelExponent);

    /// <summary>False when the swarm stood in this tree already.</summary>
    public bool Enter(int treeId)
    {
        if (hideInThisTrees.Contains(treeId))
            return false;
        hideInThisTrees.Add(treeId);
        return true;
    }

    public void Leave(int treeId) => hideInThisTrees.Remove(treeId);

    public void Clear() => hideInThisTrees.Clear();
}
