namespace Marchwyn.Core;

/// <summary>Scoreboard queries.</summary>
public sealed partial class LeaderboardController
{
    public int CalcCurrentPlayerRank() => CalcCurrentPlayerRank(Multiplayer.Client.LocalPlayer.UserId, false);

    /// <summary>The 1-based rank; the row count plus one for a player without a row.</summary>
    public int CalcCurrentPlayerRank(string user, bool isBot) =>
        1
        + leaderboard
            .OrderByDescending(static row => row.Value.Score)
            .TakeWhile(row => (isBot ? row.Key.Nickname : row.Key.UserId) != user)
            .Count();

    public uint GetScoreOfPlayer(int swarmGroupId) => FindRow(swarmGroupId).Value?.Score ?? 0;

    public uint GetLeaderScore() => GetActiveScores().DefaultIfEmpty().Max();

    public uint GetLastPlayerScore() =>
        leaderboard.Count == 0 ? 0 : GetActiveScores().DefaultIfEmpty(uint.MaxValue).Min();

    public string GetPlayerName(int swarmGroupId) => FindRow(swarmGroupId).Key?.Nickname ?? "unknown";

    private KeyValuePair<RoomPlayer, PlayerScore> FindRow(int swarmGroupId) =>
        leaderboard.FirstOrDefault(row => row.Value.SwarmGroupID == swarmGroupId);

    private IEnumerable<uint> GetActiveScores() =>
        leaderboard.Values.Where(static row => row.Status == PlayerScoreStatus.Playing).Select(static row => row.Score);
}
