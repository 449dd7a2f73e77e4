/*
 * Reads ranks, scores and names from the leaderboard. A rank comes from sorting the rows by score,
 * highest first, and counting those before the player; the sort is stable, so equal scores keep
 * their row order.
 */
namespace Marchwyn.Core;

/// <summary>What others want to know of the scoreboard.</summary>
public sealed partial class LeaderboardController
{
    /// <summary>
    /// Only rows with this status count for the leader's and the last player's score.
    /// </summary>
    private const byte Playing = 0;

    public int CalcCurrentPlayerRank() => CalcCurrentPlayerRank(Multiplayer.Client.LocalPlayer.UserId, false);

    /// <summary>From 1; beyond the last place for somebody who has no row.</summary>
    public int CalcCurrentPlayerRank(string user, bool isBot) =>
        1
        + leaderboard
            .OrderByDescending(static row => row.Value.Score)
            .TakeWhile(row => (isBot ? row.Key.Nickname : row.Key.UserId) != user)
            .Count();

    public uint GetScoreOfPlayer(int swarmGroupId) => FindRow(swarmGroupId).Value?.Score ?? 0;

    /// <summary>
    /// Gives 0 when nobody is playing.
    /// </summary>
    public uint GetLeaderScore() => ScoresOfPlaying().DefaultIfEmpty().Max();

    /// <summary>
    /// Gives uint.MaxValue when there are rows but none is playing.
    /// </summary>
    public uint GetLastPlayerScore() =>
        leaderboard.Count == 0 ? 0 : ScoresOfPlaying().DefaultIfEmpty(uint.MaxValue).Min();

    public string GetPlayerName(int swarmGroupId) => FindRow(swarmGroupId).Key?.Nickname ?? "unknown";

    /// <summary>
    /// The default pair for an unknown group has a null key and value, which callers turn into 0 or
    /// "unknown".
    /// </summary>
    private KeyValuePair<RoomPlayer, PlayerScore> FindRow(int swarmGroupId) =>
        leaderboard.FirstOrDefault(row => row.Value.SwarmGroupID == swarmGroupId);

    private IEnumerable<uint> ScoresOfPlaying() =>
        leaderboard.Values.Where(static row => row.Status == Playing).Select(static row => row.Score);
}
