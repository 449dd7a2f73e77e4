namespace Marchwyn.Core;

/// <summary>League points: earned in a match, then submitted ("booked") to the league exactly once.</summary>
public sealed partial class GameController
{
    private const string PointsKey = "LeaguePointsToAddToUser";
    private const string UnbookedKey = "UnbookedLeaguePoints";

    public delegate void OnGamePointsChangedHandler(
        uint points,
        LeaderboardController.PointIncreaseSource pointIncreaseSource
    );

    public static event OnGamePointsChangedHandler? OnGamePointsChanged;

    private uint leaguePointsToAddToUser;

    /// <summary>League points of this match that are not booked yet.</summary>
    public uint LeaguePointsToAddToUser
    {
        get => leaguePointsToAddToUser;
        set => SetLeaguePoints(value, LeaderboardController.Instance.LastPointIncreaseSource);
    }

    /// <summary>Points of earlier matches that no league has taken yet. A new match does not reset them.</summary>
    public uint UnbookedLeaguePoints
    {
        get => Preferences.GetUInt(UnbookedKey);
        private set => Preferences.Set(UnbookedKey, value);
    }

    /// <summary>Friends' matches and the tutorial give no league points.</summary>
    private static bool IsUnranked =>
        NetworkController.Instance.IsMatchAgainstFriends || TutorialController.Instance.IsInTutorial;

    private uint RankedPoints => IsUnranked ? 0 : leaguePointsToAddToUser;

    /// <summary>Books the last match's points; they stay pending while the league accepts none.</summary>
    public void BookLeaguePoints()
    {
        if (TutorialController.Instance.IsInTutorial)
            return;
        SaveController.Commit(() =>
        {
            AddUnbookedPoints(RankedPoints);
            LeaguePointsToAddToUser = 0;
            BookPendingPoints();
            SaveValues();
        });
    }

    public void SetTutorialGameResultValues() => LeaguePointsToAddToUser = 10 * (uint)Level.GetRequiredXpForLevel(2);

    public JSONObject SaveValues()
    {
        uint points = RankedPoints;
        // a save during a friends' round must not reset the HUD's counter
        if (!TimeController.Instance.IsGameRunning)
            LeaguePointsToAddToUser = points;
        Preferences.Set(PointsKey, points);
        return new JSONObject { [PointsKey] = points };
    }

    public void LoadValues(JSONObject? json)
    {
        if (json is not null)
            leaguePointsToAddToUser = json.GetUInt(PointsKey, leaguePointsToAddToUser);
        // an unranked match stores no points, so the key would reset its counter
        else if (!IsUnranked)
            LeaguePointsToAddToUser = Preferences.GetUInt(PointsKey);
    }

    internal void AddUnbookedPoints(long points) =>
        UnbookedLeaguePoints = (uint)Math.Clamp(UnbookedLeaguePoints + points, 0, int.MaxValue);

    /// <summary>Books only earlier matches' points, because registration can complete during a match.</summary>
    internal void BookPendingPoints()
    {
        var league = LeagueDataController.Instance;
        if (UnbookedLeaguePoints == 0 || !league.AcceptsPoints)
            return;
        int points = (int)UnbookedLeaguePoints;
        // the server's league puts back what has to wait for an earlier booking
        UnbookedLeaguePoints = 0;
        league.UpdateLeagueScore(points);
    }

    private void SetLeaguePoints(uint points, LeaderboardController.PointIncreaseSource source)
    {
        if (leaguePointsToAddToUser == points)
            return;
        leaguePointsToAddToUser = points;
        OnGamePointsChanged?.Invoke(points, source);
    }

    private void HandleOnPlayerRegistered(string userIdFromServer) => SaveController.Commit(BookPendingPoints);

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID) =>
        SaveController.Commit(() =>
        {
            // the scoreboard, which knows the latest source, hears of the victory only after this
            if (winnerID == LocalActor)
                SetLeaguePoints(
                    LeaguePointsToAddToUser + (uint)Balancing.Instance.LeaguePointsForMatchWin,
                    LeaderboardController.PointIncreaseSource.LiveMission
                );
            else
                LeaguePointsToAddToUser += (uint)Balancing.Instance.LeaguePointsForMatchParticipation;
            SaveValues();
        });
}
