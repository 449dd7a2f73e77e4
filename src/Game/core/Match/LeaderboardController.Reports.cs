namespace Marchwyn.Core;

/// <summary>How gains travel.</summary>
public sealed partial class LeaderboardController
{
    private const int NoArmy = -1;

    public delegate void OnPlayerPointsChangedHandler(PointIncreaseSource source, uint points);

    /// <summary>The local player has got points.</summary>
    public static event OnPlayerPointsChangedHandler? OnPlayerPointsChanged;

    /// <summary>Tells all players what one of them has now.</summary>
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
        // only some scores are points: a mission's are told as they are
        uint points = (uint)(
            source == PointIncreaseSource.LiveMission
                ? score
                : MathF.Round(score * Balancing.Instance.ScoreToPointsFactor)
        );
        if (points == 0 && kill == 0 && death == 0)
            return;
        var old = leaderboard.LastOrDefault(row => row.Key.UserId == playerID).Value ?? new PlayerScore();
        Object
            .Need<NetworkView>()
            .Call(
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

    /// <summary>Takes a player's new totals. The user's id comes as a hash.</summary>
    [RemoteCall]
    public void OnPlayerScore(
        int swarmGroupId,
        int playerId,
        int score,
        int kills,
        int deaths,
        byte status,
        byte source
    )
    {
        if (!Enum.IsDefined((PointIncreaseSource)source))
            return;
        var reported = new PlayerScore
        {
            Score = Helpers.ConvertIntToUint(score),
            Kills = Helpers.ConvertIntToUint(kills),
            Deaths = Helpers.ConvertIntToUint(deaths),
            Status = status,
            SwarmGroupID = NoArmy,
        };
        foreach (var player in Multiplayer.Client.Room.Players)
        {
            if (TextHash.Of(player.UserId) != playerId)
                continue;
            if (!TryTake(player, reported, swarmGroupId, out uint gain))
            {
                DebugController.LogWarning(
                    $"!!!! New score is less than current game points! - source: {(PointIncreaseSource)source} new score: {reported.Score}"
                        + $" current score: {GameController.Instance.LeaguePointsToAddToUser}"
                );
                return;
            }
            if (player.IsLocal)
                TellLocalPlayer((PointIncreaseSource)source, gain);
        }
        OnLeaderboardChanged?.Invoke(leaderboard);
        EvaluateMatchEnd();
    }

    public void SendPlayerQuitGameRpc()
    {
        if (Multiplayer.Client.IsInRoom)
            Object
                .Need<NetworkView>()
                .Call(nameof(OnPlayerQuitGame), CallTarget.Others, Multiplayer.Client.LocalPlayer.Actor);
    }

    [RemoteCall]
    public void OnPlayerQuitGame(int playerId, MessageInfo info)
    {
        // nobody quits for others
        if (info.Sender.Actor != playerId || info.Sender.IsLocal)
            return;
        Remove(info.Sender);
        OnLeaderboardChanged?.Invoke(leaderboard);
    }

    /// <summary>False for a report that is late or was heard before.</summary>
    private bool TryTake(RoomPlayer player, PlayerScore reported, int swarmGroupId, out uint gain)
    {
        gain = reported.Score;
        if (!leaderboard.TryGetValue(player, out var row))
        {
            Add(player, reported);
            return true;
        }
        gain = reported.Score > row.Score ? reported.Score - row.Score : 0;
        if (gain == 0 && reported.Kills <= row.Kills && reported.Deaths <= row.Deaths)
            return reported.Score == 0;

        if (!isRoundFinished)
        {
            // reports cross on their way: none takes back what another has brought
            row.Score = Math.Max(row.Score, reported.Score);
            row.Kills = Math.Max(row.Kills, reported.Kills);
            row.Deaths = Math.Max(row.Deaths, reported.Deaths);
        }
        row.Status = reported.Status;
        row.SwarmGroupID = swarmGroupId;
        return true;
    }

    private void TellLocalPlayer(PointIncreaseSource source, uint gain)
    {
        LastPointIncreaseSource = source;
        if (GameController.Instance.Exists())
            GameController.Instance.SetPlayerRank(CalcCurrentPlayerRank());
        OnPlayerPointsChanged?.Invoke(source, gain);
    }
}
