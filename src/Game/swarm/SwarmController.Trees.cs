namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private readonly List<int> hideInThisTrees = [];

    public bool IsHiddenInTrees { get; set; }

    public void AddHideInThisTree(int treeId, HideSwarmInTree tree)
    {
    }

    public void RemoveHideInThisTree(int treeId, HideSwarmInTree tree)
    {
    }

    public void HideSwarm()
    {
    }

    public void ShowSwarmAfterHiddenInTrees()
    {
    }
}
