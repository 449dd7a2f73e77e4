/*
 * Hides a swarm while it stands in enough trees and brings it back when it leaves them. The ids of
 * the trees around it are kept in a list, whose length is compared with the swarm's level. Hiding
 * starts at once, while showing goes through a delayed call that entering enough trees again
 * cancels.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Enough trees hide a swarm; the larger it is, the more it needs.</summary>
public sealed partial class SwarmController
{
    private const float TreesPerLevel = 1.25f;
    private const float SecondsToShow = 0.25f;

    private readonly List<int> hideInThisTrees = [];

    public bool IsHiddenInTrees { get; set; }

    /// <summary>
    /// The constant is an exponent: level 0 needs 1 tree, level 1 needs 2, and level 4 needs 6, as
    /// 4 to the power of 1.25 is about 5.7.
    /// </summary>
    private bool IsInEnoughTrees => hideInThisTrees.Count > MathF.Pow(GetSwarmStrength(), TreesPerLevel);

    public void AddHideInThisTree(int treeId, HideSwarmInTree tree)
    {
        // A second entry for the same tree would survive Remove, which takes out just one, and
        // would go on counting.
        if (!hideInThisTrees.Contains(treeId))
        {
            hideInThisTrees.Add(treeId);
            OnSwarmBecameHiddenByTrees?.Invoke(groupID, movement.Position);
        }
        tree.HideTree(view.IsMine && isControlSwarm);
        if (!IsInEnoughTrees)
            return;
        CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
        if (GetSwarmStrength() > Balancing.Instance.MaxSwarmStrengthToHideInForest)
            CallLater(nameof(ShowSwarmAfterHiddenInTrees), SecondsToShow);
        else if (!IsHiddenInTrees)
        {
            IsHiddenInTrees = true;
            HideSwarm();
        }
    }

    public void RemoveHideInThisTree(int treeId, HideSwarmInTree tree)
    {
        hideInThisTrees.Remove(treeId);
        if (!IsInEnoughTrees)
            CallLater(nameof(ShowSwarmAfterHiddenInTrees), SecondsToShow);
        tree.ShowTree(view.IsMine && isControlSwarm);
    }

    public void HideSwarm()
    {
        if (SwarmUI.IsActive)
        {
            // Two fades at once would fight over the alpha; the new one goes on from currentAlpha,
            // so nothing jumps.
            fade?.Stop();
            fade = Tweens.Number(currentAlpha, 0, FadeSeconds, FadeAlphaOut, this).Ease(Ease.OutQuint);
        }
        OnShowHideSwarm?.Invoke(this, true);
        if (ParentGroup.Exists())
            ParentGroup.CheckShowHideSwarmGroupHidden();
    }

    public void ShowSwarmAfterHiddenInTrees()
    {
        if (!IsHiddenInTrees)
            return;
        IsHiddenInTrees = false;
        OnSwarmExitHiddenByTrees?.Invoke(view.OwnerActor, movement.Position);
        ShowSwarm();
    }
}
