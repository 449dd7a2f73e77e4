/*
 * Keeps the list of rows and their scene objects in step with the leaderboard.
 * HandleOnLeaderboardChanged first updates or adds rows, a live board then drops those of leavers,
 * and SortRows comes last because it numbers the rows that remain. Row colours come from the
 * armies in the arena and are looked up again when an army's strength changes.
 */
namespace Marchwyn.UI;

using Row = Marchwyn.UI.LeaderboardItemData;

/// <summary>Adding, removing and sorting rows.</summary>
public sealed partial class LeaderboardUI
{
    /// <summary>
    /// Compares the same key that the row stored as its Id: the nickname for a bot, the user id for
    /// a human.
    /// </summary>
    private static bool IsRowOf(Row row, RoomPlayer player) =>
        row.Id == (row.IsBotPlayer ? player.Nickname : player.UserId);

    private void AddRow(RoomPlayer player, PlayerScore score)
    {
        var row = LeaderboardItemData.Create<Row>(rotation: Object.Rotation);
        row.SetLeaderboardItemData(
            player,
            score,
            IsFinalResult ? Color.White : FindColor(player),
            SocialLoginController.GetPictureUrl(player)
        );
        // Without the world pose the row takes its place relative to Content, as the layout needs.
        row.Object.SetParent(Content, keepWorldPose: false);
        leaderboardItems.Add(row);
    }

    private static Color FindColor(RoomPlayer player)
    {
        // the HUD is loaded before the arena
        if (!SwarmsController.Instance.Exists())
            return Color.White;
        // Human armies are matched by user id, bot armies by the nickname that their AI controller
        // holds. A player without an army falls through to white.
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (
                army.Exists()
                && (
                    army.IsPlayerGroup()
                        ? army.GetNetworkUserId() == player.UserId
                        : army.Get<SwarmGroupAIController>()?.BotPlayer == player.Nickname
                )
            )
                return army.GroupColor;
        }
        return Color.White;
    }

    /// <summary>The colours compare the armies with the player's own, so each can change them all.</summary>
    private void HandleOnSwarmGroupStrengthChanged(int newStrength, int groupId, bool isMine, bool isHuman)
    {
        foreach (var row in leaderboardItems)
            row.SetColor(FindColor(row.Player));
    }

    /// <summary>
    /// A row stays only if its player is listed with the status Playing. The predicate also
    /// destroys the object of a rejected row, so list and scene lose it together.
    /// </summary>
    private void RemoveRowsOfLeavers(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard) =>
        leaderboardItems.RemoveAll(row =>
        {
            if (leaderboard.Any(entry => entry.Value.Status == PlayerScoreStatus.Playing && IsRowOf(row, entry.Key)))
                return false;
            row.Object.Destroy();
            return true;
        });

    private void SortRows()
    {
        // the scoreboard's ranks, so that equal scores have the same order on all clients
        Row[] sorted =
        [
            .. leaderboardItems.OrderBy(static row =>
                LeaderboardController.Instance.CalcCurrentPlayerRank(row.Id, row.IsBotPlayer)
            ),
        ];
        // The sorted rows are already copied into an array, so the list can be emptied without
        // losing them.
        leaderboardItems.Clear();
        leaderboardItems.AddRange(sorted);
        for (int i = 0; i < sorted.Length; i++)
        {
            // The place shown is the position among the rows, not the controller's rank: rows
            // ranked 1, 3 and 4 show 1, 2 and 3. The sibling index puts the objects in the same
            // order on screen.
            sorted[i].SetPlace(i + 1);
            sorted[i].Object.SiblingIndex = i;
        }
    }
}
