/*
 * Answers questions about rank, score and name from the leaderboard rows without changing them.
 * Ranks compare all rows, whatever their status, while the leader's and last player's scores count
 * only rows that are still playing. Lookups by swarm group go through FindRow and fall back to a
 * default when there is no row.
 */
namespace Marchwyn.Core;

/// <summary>Scoreboard queries.</summary>
public sealed partial class LeaderboardController
{
    public int CalcCurrentPlayerRank() => CalcCurrentPlayerRank(Multiplayer.Client.LocalPlayer.UserId, false);

    /// <summary>The 1-based rank. Of equal scores the earlier row leads; a player without a row comes last.</summary>
    public int CalcCurrentPlayerRank(string user, bool isBot)
    {
        // Stays if no row matches: with four rows, an unknown player gets rank 5.
        int rank = leaderboard.Count + 1;
        for (int i = 0; i < leaderboard.Count; i++)
        {
            var player = leaderboard.GetAt(i).Key;
            // Bots are matched by nickname, which several rows may share; Math.Min then keeps the
            // best rank.
            if ((isBot ? player.Nickname : player.UserId) == user)
                rank = Math.Min(rank, GetRankOfRow(i));
        }
        return rank;
    }

    public uint GetScoreOfPlayer(int swarmGroupId) => FindRow(swarmGroupId).Value?.Score ?? 0;

    public uint GetLeaderScore() => GetActiveScores().DefaultIfEmpty().Max();

    /// <summary>
    /// An empty board gives 0, but rows of which none is playing give uint.MaxValue.
    /// </summary>
    public uint GetLastPlayerScore() =>
        leaderboard.Count == 0 ? 0 : GetActiveScores().DefaultIfEmpty(uint.MaxValue).Min();

    [PublicAPI]
    public string GetPlayerName(int swarmGroupId) => FindRow(swarmGroupId).Key?.Nickname ?? "unknown";

    /// <summary>
    /// One more than the number of rows ahead. Scores 50, 80, 50 give ranks 2, 1, 3, as the earlier
    /// 50 leads.
    /// </summary>
    private int GetRankOfRow(int index)
    {
        uint score = leaderboard.GetAt(index).Value.Score;
        int rank = 1;
        for (int i = 0; i < leaderboard.Count; i++)
        {
            uint other = leaderboard.GetAt(i).Value.Score;
            if (other > score || (other == score && i < index))
                rank++;
        }
        return rank;
    }

    /// <summary>
    /// Without a match this is a default pair whose key and value are null, so callers use ?. on
    /// both.
    /// </summary>
    private KeyValuePair<RoomPlayer, PlayerScore> FindRow(int swarmGroupId) =>
        leaderboard.FirstOrDefault(row => row.Value.SwarmGroupID == swarmGroupId);

    private IEnumerable<uint> GetActiveScores() =>
        leaderboard.Values.Where(static row => row.Status == PlayerScoreStatus.Playing).Select(static row => row.Score);
}
