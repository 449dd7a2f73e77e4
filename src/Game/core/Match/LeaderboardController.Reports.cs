namespace Marchwyn.Core;

/// <summary>Sending and receiving scores.</summary>
public sealed partial class LeaderboardController
{
    private const int NoArmy = -1;
    private const float AnswerDelaySeconds = 0.1f;

    public delegate void OnPlayerPointsChangedHandler(PointIncreaseSource source, uint points);

    /// <summary>The local player gained points.</summary>
    [PublicAPI]
    public static event OnPlayerPointsChangedHandler? OnPlayerPointsChanged;

    /// <summary>Sends a player's new totals to all. Only the master may report for somebody else.</summary>
    public void AddScoreToPlayer(
        int swarmGroupId,
        string playerID,
        int score,
        int kill,
        int death,
        byte status,
        PointIncreaseSource source
    )
    {
        if (score < 0 || kill < 0 || death < 0)
            return;
        // a live mission's score is in points already
        uint points = source == PointIncreaseSource.LiveMission ? (uint)score : ToPoints(score);
        if (points == 0 && kill == 0 && death == 0)
            return;
        var old = leaderboard.LastOrDefault(row => row.Key.UserId == playerID).Value ?? new PlayerScore();
        View.Call(
            nameof(OnPlayerScore),
            CallTarget.All,
            swarmGroupId,
            TextHash.Of(playerID),
            Helpers.ConvertUintToInt(Helpers.ClampToUint(old.Score, points)),
            Helpers.ConvertUintToInt(Helpers.ClampToUint(old.Kills, (uint)kill)),
            Helpers.ConvertUintToInt(Helpers.ClampToUint(old.Deaths, (uint)death)),
            status,
            (byte)source
        );
    }

    /// <summary>Bots get no points.</summary>
    public void AddScoreToBot(
        int swarmGroupId,
        string botName,
        int botScore,
        int kill,
        int death,
        byte status,
        PointIncreaseSource source
    ) { }

    /// <summary>Receives a player's new totals; <paramref name="playerId"/> is the hash of his user id.</summary>
    [RemoteCall]
    public void OnPlayerScore(
        int swarmGroupId,
        int playerId,
        int score,
        int kills,
        int deaths,
        byte status,
        byte source,
        MessageInfo info
    )
    {
        if (!Enum.IsDefined((PointIncreaseSource)source) || status > PlayerScoreStatus.Hidden)
            return;
        bool isOutdated = false;
        // who is back after a crash has his old seat, too, until the server notices
        foreach (var player in Client.Room.Players)
        {
            if (TextHash.Of(player.UserId) != playerId)
                continue;
            // a player's army has his actor number
            if (!info.IsFromMaster && (info.Sender != player || swarmGroupId != player.Actor))
            {
                DebugController.LogWarning($"A score report is ignored: {info.Sender} may only report for himself");
                continue;
            }
            var reported = LimitToPossible(PlayerTotals.Decode(score, kills, deaths), player, info);
            var row = GetOrAddRow(player);
            var totals = player.IsLocal && !info.Sender.IsLocal ? AddOwnGain(reported, row) : reported;
            uint gain = totals.Score > row.Score ? totals.Score - row.Score : 0;
            if (totals.ExceedsAnyOf(row))
            {
                Merge(totals, row);
                row.Status = status;
                row.SwarmGroupID = swarmGroupId;
            }
            else if (totals.Score > 0)
            {
                DebugController.LogWarning(
                    $"!!!! New score is less than current game points! - source: {(PointIncreaseSource)source}"
                        + $" new score: {totals.Score} current score: {GameController.Instance.LeaguePointsToAddToUser}"
                );
                isOutdated = true;
                continue;
            }
            isOutdated = false;
            if (player.IsLocal)
                RaisePlayerPointsChanged((PointIncreaseSource)source, gain);
            // once for many reports: the server throws out who sends too much
            if (totals != reported && !IsCallPending(nameof(SendOwnTotals)))
                CallLater(nameof(SendOwnTotals), AnswerDelaySeconds);
        }
        if (isOutdated)
            return;
        RaiseLeaderboardChanged();
        EvaluateMatchEnd();
    }

    public void SendPlayerQuitGameRpc()
    {
        if (Client.IsInRoom)
            View.Call(nameof(OnPlayerQuitGame), CallTarget.Others, Client.LocalPlayer.Actor);
    }

    [RemoteCall]
    public void OnPlayerQuitGame(int playerId, MessageInfo info)
    {
        // a player can only quit for himself
        if (info.Sender.Actor != playerId || info.Sender.IsLocal)
            return;
        leaderboard.Remove(info.Sender);
        RaiseLeaderboardChanged();
    }

    /// <summary>The master sends all totals and every other player his own, so that a hung master hides none.</summary>
    private void SendTotals(RoomPlayer joiner) =>
        View.Call(
            nameof(OnTotalsReceived),
            joiner,
            PlayerTotals.Pack(leaderboard.Where(static row => Client.IsMaster || row.Key.IsLocal))
        );

    private void SendOwnTotals()
    {
        if (Client.IsInRoom)
            View.Call(
                nameof(OnTotalsReceived),
                CallTarget.Others,
                PlayerTotals.Pack(leaderboard.Where(static row => row.Key.IsLocal))
            );
    }

    [RemoteCall]
    private void OnTotalsReceived(int[] packedTotals, MessageInfo info)
    {
        foreach (var (actor, totals) in PlayerTotals.Unpack(packedTotals))
        {
            if (Client.Room.Find(actor) is not { } player || (!info.IsFromMaster && info.Sender != player))
                continue;
            var row = GetOrAddRow(player);
            var possible = LimitToPossible(totals, player, info);
            if (!possible.ExceedsAnyOf(row))
                continue;
            Merge(possible, row);
            row.SwarmGroupID = actor;
        }
        RaiseLeaderboardChanged();
        EvaluateMatchEnd();
    }

    /// <summary>
    /// A player's score is his word, but a stranger must not end the round with one message. All clients know when his army
    /// came, so they agree on what he can have earned.
    /// </summary>
    private static PlayerTotals LimitToPossible(PlayerTotals totals, RoomPlayer player, in MessageInfo info)
    {
        if (info.Sender.IsLocal || info.IsFromMaster)
            return totals;
        int start = SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(player.Actor)?.CreatedAt ?? info.SentAt;
        uint possible = PossibleScore.After(unchecked(info.SentAt - start) / 1000);
        return totals with { Score = Math.Min(totals.Score, possible) };
    }

    /// <summary>
    /// The master counts the local player's kills. His total lacks what the player has gained at the same moment.
    /// </summary>
    private static PlayerTotals AddOwnGain(PlayerTotals totals, PlayerScore row)
    {
        if (totals.Kills <= row.Kills)
            return totals;
        uint sum = row.Score + ((totals.Kills - row.Kills) * ToPoints(Balancing.Instance.PointsPerKill));
        return totals with { Score = Math.Max(totals.Score, sum) };
    }

    private static uint ToPoints(int score) => (uint)MathF.Round(score * Balancing.Instance.ScoreToPointsFactor);

    /// <summary>Keeps the higher of each total, so that the order in which reports arrive does not matter.</summary>
    private void Merge(PlayerTotals totals, PlayerScore row)
    {
        if (isRoundFinished)
            return;
        row.Score = Math.Max(row.Score, totals.Score);
        row.Kills = Math.Max(row.Kills, totals.Kills);
        row.Deaths = Math.Max(row.Deaths, totals.Deaths);
    }

    private void RaisePlayerPointsChanged(PointIncreaseSource source, uint gain)
    {
        LastPointIncreaseSource = source;
        GameController.Instance.SetPlayerRank(CalcCurrentPlayerRank());
        OnPlayerPointsChanged?.Invoke(source, gain);
    }
}
