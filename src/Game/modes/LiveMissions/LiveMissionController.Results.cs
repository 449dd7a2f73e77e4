namespace Marchwyn.LiveMission;

// The end of a mission: its winner, his points, the result list and, after the third, the end of the match.
public sealed partial class LiveMissionController
{
    private const string NoWinnerName = "Kein Sieger";
    private const float EndOfMatchSeconds = 8;

    public delegate void OnLiveMissionFinishedHandler(string winnerName, int winnerID);

    /// <summary>The finished mission is still the current one. The winner's id is -1 when nobody won.</summary>
    public static event OnLiveMissionFinishedHandler? OnLiveMissionFinished;

    private readonly List<LiveMissionResult> liveMissionResults = [];
    private bool isLiveMissionResultsTrackingActive;
    private string lastWinner = "";
    private Routine? endOfMatch;

    /// <summary>The last mission is over, and the match is about to end.</summary>
    public bool IsMatchOver => endOfMatch is { IsDone: false };

    /// <summary>They outlast the match, until the result screen resets them or the next match begins.</summary>
    public IReadOnlyList<LiveMissionResult> GetLiveMissionResults() => liveMissionResults;

    [PublicAPI]
    public string GetLastWinner() => lastWinner;

    public void StartLiveMissionResultsTracking() => isLiveMissionResultsTrackingActive = true;

    public void ResetLiveMissionResults()
    {
        liveMissionResults.Clear();
        CurrentLiveMissionIndex.SetValue(0);
        isLiveMissionResultsTrackingActive = false;
    }

    private void FinishCurrentMission(int winnerID, int finishedAt)
    {
        var mission = CurrentLiveMission;
        mission.IsFinished = true;
        FriendsMissionCount.Share(missionNumber);
        // before the pause's first tick, which would announce another mission
        EndMatchAfter(missionNumber, finishedAt);
        // counted from when it was sent: a client that was stalled hears of it late
        nextMissionStartTime = GetPauseEnd(finishedAt);
        if (missionNumber <= MissionsPerMatch)
            StartNewRoundTimer(false);
        StopTimer();
        LiveMissionWinner(mission.LiveMissionType, winnerID);
        Install(LiveMissionType.None);
    }

    private void LiveMissionWinner(LiveMissionType type, int winnerID)
    {
        var player = Client.Room.Find(winnerID);
        var army = SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(winnerID);
        string name = lastWinner = player is { Nickname.Length: > 0 }
            ? player.Nickname
            : army?.GetPlayerName() ?? NoWinnerName;
        // not one more: after a hand-over, the former master may have told the room of this finish before the new one did
        CurrentLiveMissionIndex.SetValue(missionNumber);

        int chests = ChestController.Instance.CountChestsReadyToOpen();
        uint points = GameController.Instance.LeaguePointsToAddToUser;
        SafeCall.Raise(this, OnLiveMissionFinished, handler => handler(name, winnerID));
        var result = new LiveMissionResult(CurrentLiveMissionIndex.Value)
        {
            LiveMissionType = type,
            LiveMission = Helpers.GetLocalizedString($"LiveMission.{type}.Title"),
            LeaguePoints = (int)Math.Max(0, (long)GameController.Instance.LeaguePointsToAddToUser - points),
            UnlockedChest = ChestController.Instance.CountChestsReadyToOpen() != chests,
        };
        if (winnerID != LiveMission.Nobody)
            result = AddWinner(result, winnerID, name, player);
        if (isLiveMissionResultsTrackingActive)
            liveMissionResults.Add(result);
        isLiveMissionResultsTrackingActive = true;
        if (!Client.IsMaster)
            return;
        army?.AddToScoreboard(
            Balancing.Instance.LeaguePointsForMatchWin,
            0,
            0,
            LeaderboardController.PointIncreaseSource.LiveMission
        );
        LogResult(result);
    }

    private static LiveMissionResult AddWinner(LiveMissionResult result, int id, string name, RoomPlayer? player) =>
        result with
        {
            WinnerState = player is { Nickname.Length: > 0 } ? LiveMissionResult.PlayerWon : LiveMissionResult.BotWon,
            WinnerId = id,
            Username = name,
            SocialId = player?.UserId ?? "",
            PrestigeLevel = player?.Properties.Get(PlayerPropertyKeys.PrestigeLevel, 0) ?? 0,
            IsLocalWinner = player is { IsLocal: true },
        };

    private static void LogResult(LiveMissionResult result)
    {
        string type = $"{result.LiveMissionType}";
        if (result.WinnerState == LiveMissionResult.NoWinner)
            AnalyticsController.Instance.LogEvent("LiveMissionNoWinner", new() { ["MissionType"] = type });
        string winner = result.WinnerState switch
        {
            LiveMissionResult.PlayerWon => "Player Won",
            LiveMissionResult.BotWon => "Bot Won",
            _ => "No Winner",
        };
        AnalyticsController.Instance.LogEvent(
            "LiveMissionResult",
            new() { ["Winner"] = winner, ["MissionType"] = type }
        );
    }

    /// <summary>
    /// Counts what the friends have finished before this client came. Before their match has begun that is nothing, whatever
    /// a stranger writes who was first in their room.
    /// </summary>
    private void CatchUpWithFriends()
    {
        if (!GameController.Instance.IsRoundStartReceived || FriendsMissionCount.Value <= CurrentLiveMissionIndex.Value)
            return;
        CurrentLiveMissionIndex.SetValue(FriendsMissionCount.Value);
        EndMatchAfter(FriendsMissionCount.Value, Client.Time);
    }

    private void EndMatchAfter(int finished, int finishedAt)
    {
        if (finished >= MissionsPerMatch && !IsMatchOver)
            endOfMatch = StartRoutine(EndMatch(finishedAt));
    }

    private IEnumerator<Wait> EndMatch(int finishedAt)
    {
        // counted from when it was sent, so that friends go home together
        float passed = unchecked(Client.Time - finishedAt) / 1000f;
        yield return Wait.Seconds(Math.Clamp(EndOfMatchSeconds - passed, 1, EndOfMatchSeconds));
        CurrentLiveMissionIndex.SetValue(0);
        GameController.Instance.CancelGame(true, false);
    }
}
