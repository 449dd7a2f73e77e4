namespace Marchwyn.Core;

/// <summary>
/// The end of the round. Every client notices it, but reports may still be in flight, so the master's totals decide who
/// has won.
/// </summary>
public sealed partial class LeaderboardController
{
    // longer than the server takes to replace a master whose connection is lost
    private const float ResultTimeoutSeconds = 15;

    public delegate void OnRoundFinishedHandler(RoomPlayer playerWhoWon);

    public static event OnRoundFinishedHandler? OnRoundFinished;

    // the totals no longer change
    private bool isRoundFinished;
    private bool hasWinner;
    private bool isEndedByTime;
    private Routine? resultTimeout;

    /// <summary>The local player has won the finished round.</summary>
    public bool HasPlayerWonRound { get; private set; }

    private bool IsAwaitingResult => resultTimeout is { IsDone: false };

    /// <summary>Ends the round by time: the highest score wins, and of equal scores the last.</summary>
    public void TimeIsUp()
    {
        if (
            !NetworkController.Instance.IsConnectionLost
            && GameState.Instance.CurrentPlayMode != GameState.PlayMode.Endless
        )
            EndRound(byTime: true);
    }

    /// <summary>Ends the round when a player has enough points: of equal scores the first wins.</summary>
    private void EvaluateMatchEnd()
    {
        if (isRoundFinished || Balancing.Instance.IsEndless)
            return;
        uint best = leaderboard.Values.Select(static row => row.Score).DefaultIfEmpty().Max();
        if (best < Balancing.Instance.PointsNeededToWinRound)
            return;
        if (best > 0)
            EndRound(byTime: false);
        else
            isRoundFinished = true;
    }

    private void EndRound(bool byTime)
    {
        if (hasWinner || IsAwaitingResult)
            return;
        isEndedByTime = byTime;
        if (!Client.IsInRoom)
        {
            OnPlayerWonRound(FindWinner(byTime));
            return;
        }
        resultTimeout = StartRoutine(DecideAloneAfterTimeout());
        if (Client.IsMaster)
            SendResult();
    }

    /// <summary>A master that hangs must not keep the player in a round that is over.</summary>
    private IEnumerator<Wait> DecideAloneAfterTimeout()
    {
        yield return Wait.Seconds(ResultTimeoutSeconds);
        if (Client.IsInRoom)
            OnPlayerWonRound(FindWinner(isEndedByTime));
    }

    private void SendResult()
    {
        isRoundFinished = true;
        // closed first, so that nobody joins after the result has gone out
        NetworkController.Instance.CloseRoom();
        // through the server: when two masters send one during a hand-over, all clients get the same one first
        View.Call(nameof(OnRoundResult), CallTarget.AllThroughServer, isEndedByTime, PlayerTotals.Pack(leaderboard));
    }

    [RemoteCall(From = Sender.Master)]
    private void OnRoundResult(bool byTime, int[] packedTotals)
    {
        if (hasWinner)
            return;
        resultTimeout?.Stop();
        foreach (var (actor, totals) in PlayerTotals.Unpack(packedTotals))
        {
            if (Client.Room.Find(actor) is { } player && leaderboard.TryGetValue(player, out var row))
                (row.Score, row.Kills, row.Deaths) = totals;
        }
        RaiseLeaderboardChanged();
        OnPlayerWonRound(FindWinner(byTime));
    }

    private void HandleMasterChanged(RoomPlayer master)
    {
        if (master.IsLocal && IsAwaitingResult)
            SendResult();
    }

    private RoomPlayer FindWinner(bool byTime)
    {
        var rows = byTime ? leaderboard.Reverse() : leaderboard;
        return leaderboard.Count == 0 ? Client.LocalPlayer : rows.MaxBy(static row => row.Value.Score).Key;
    }

    private void OnPlayerWonRound(RoomPlayer winner)
    {
        isRoundFinished = hasWinner = true;
        HasPlayerWonRound = winner.IsLocal;
        GameController.Instance.PlayerOfTheMatch = winner;
        MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Combat, 1);
        if (HasPlayerWonRound)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Combat, 1);
        SafeCall.Raise(this, OnRoundFinished, handler => handler(winner));
    }

    private void ResetRoundEnd()
    {
        resultTimeout?.Stop();
        isRoundFinished = hasWinner = HasPlayerWonRound = false;
    }
}
