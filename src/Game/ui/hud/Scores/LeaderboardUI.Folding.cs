/*
 * Folds and unfolds the board by hiding rows, without removing them from the list.
 * SetItemVisibility goes by list index, so it relies on SortRows having put the leader first.
 */
namespace Marchwyn.UI;

/// <summary>The board shows the first three, or, folded, the leader alone.</summary>
public sealed partial class LeaderboardUI
{
    private const int MaxVisibleRows = 3;

    private bool showAllPlayers = true;

    public void ActionOnSignClick()
    {
        if (SignText is null)
            return;
        // While the sign is hidden a click does not fold the board, it only applies the current
        // state again.
        if (SignText.Object.IsActive)
        {
            showAllPlayers = !showAllPlayers;
            SignText.Value = showAllPlayers ? "-" : "+";
        }
        SetItemVisibility();
    }

    public void SetItemVisibility()
    {
        for (int i = 0; i < leaderboardItems.Count; i++)
        {
            var row = leaderboardItems[i].Object;
            bool isShown = i < (showAllPlayers ? MaxVisibleRows : 1);
            row.GetRequired<CanvasGroup>().Alpha = isShown ? 1 : 0;
            // hidden rows leave the layout, so that the panel shrinks
            row.Rect.IgnoresLayout = !isShown;
        }
    }

    [PublicAPI]
    public void ResetLeaderboard()
    {
        // A final result loses its rows, whereas a live board keeps them and is merely unfolded.
        if (IsFinalResult)
            Clear();
        else if (SignText is { Object.IsActive: true })
        {
            SignText.Value = "-";
            showAllPlayers = true;
            SetItemVisibility();
        }
    }
}
