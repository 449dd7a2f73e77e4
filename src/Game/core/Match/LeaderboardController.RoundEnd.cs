namespace Marchwyn.Core;

/// <summary>Who has won, and when.</summary>
public sealed partial class LeaderboardController
{
    public delegate void OnRoundFinishedHandler(RoomPlayer playerWhoWon);

    public static event OnRoundFinishedHandler? OnRoundFinished;

    private bool isRoundFinished;

    /// <summary>The local player has won the finished round.</summary>
    public bool HasPlayerWonRound { get; private set; }

    /// <summary>The round's time has run out: who leads has won; of equals, the last.</summary>
    public void TimeIsUp()
    {
        if (
            NetworkController.Instance.IsConnectionLost
            || GameState.Instance.CurrentPlayMode == GameState.PlayMode.Endless
        )
            return;
        var client = Multiplayer.Client;
        var (winner, best) = (client.LocalPlayer, 0u);
        foreach (var (player, row) in leaderboard)
        {
            if (row.Score >= best)
                (winner, best) = (player, row.Score);
        }
        if (client.IsInRoom)
            client.SetRoomAccess(isOpen: false, isVisible: false);
        OnPlayerWonRound(winner);
    }

    /// <summary>Ends the round when somebody has enough points; of equals, the first has won.</summary>
    private void EvaluateMatchEnd()
    {
        if (isRoundFinished || Balancing.Instance.IsEndless)
            return;
        int needed = Balancing.Instance.PointsNeededToWinRound;
        isRoundFinished = needed < 0;
        var (winner, best) = (default(RoomPlayer), 0u);
        foreach (var (player, row) in leaderboard)
        {
            if (row.Score < needed)
                continue;
            isRoundFinished = true;
            if (row.Score > best)
                (winner, best) = (player, row.Score);
        }
        if (winner is not null)
            OnPlayerWonRound(winner);
    }

    private void OnPlayerWonRound(RoomPlayer winner)
    {
        isRoundFinished = true;
        HasPlayerWonRound = winner.IsLocal;
        GameController.Instance.PlayerOfTheMatch = winner;
        MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Combat, 1);
        if (HasPlayerWonRound)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Combat, 1);
        Guard.Raise(this, OnRoundFinished, tell => tell(winner));
    }
}
