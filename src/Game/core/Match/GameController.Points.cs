namespace Marchwyn.Core;

/// <summary>League points: earned in a match, booked once to the league.</summary>
public sealed partial class GameController
{
    private const string PointsKey = "LeaguePointsToAddToUser";

    public delegate void OnGamePointsChangedHandler(uint points, LeaderboardController.PointIncreaseSource pointIncreaseSource);

    public static event OnGamePointsChangedHandler? OnGamePointsChanged;

    private uint leaguePointsToAddToUser;

    /// <summary>League points of this match that are not booked yet.</summary>
    public uint LeaguePointsToAddToUser
    {
        get => leaguePointsToAddToUser;
        set
        {
            if (leaguePointsToAddToUser == value)
                return;
            leaguePointsToAddToUser = value;
            OnGamePointsChanged?.Invoke(value, LeaderboardController.Instance.LastPointIncreaseSource);
        }
    }

    /// <summary>Sends the points to the league and forgets them. While the league takes none, they are kept for later.</summary>
    public void BookLeaguePoints()
    {
        var server = ServerCommunicationController.Instance;
        if (leaguePointsToAddToUser == 0 || !server.IsRegisteredOnServer || LeagueDataController.Instance.IsBotLeagueActive)
            return;
        server.UpdateAutoLeagueScore((int)Math.Min(leaguePointsToAddToUser, int.MaxValue));
        LeaguePointsToAddToUser = 0;
        // not with the next save: a game that ends before it would book them again
        SaveValues();
        Preferences.Flush();
    }

    public void SetTutorialGameResultValues() => LeaguePointsToAddToUser = 10 * (uint)Level.GetRequiredXpForLevel(2);

    public JSONObject SaveValues()
    {
        // friends don't play for the league
        if (NetworkController.Instance.IsMatchAgainstFriends)
            LeaguePointsToAddToUser = 0;
        Preferences.Set(PointsKey, leaguePointsToAddToUser);
        return new JSONObject { [PointsKey] = leaguePointsToAddToUser };
    }

    public void LoadValues(JSONObject? json)
    {
        if (json is null)
            LeaguePointsToAddToUser = Preferences.GetUInt(PointsKey);
        else
            leaguePointsToAddToUser = json.GetUInt(PointsKey, leaguePointsToAddToUser);
    }

    private void HandleOnPlayerRegistered(string userIdFromServer) => BookLeaguePoints();

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID) => LeaguePointsToAddToUser += (uint)(winnerID == LocalActor
        ? Balancing.Instance.LeaguePointsForMatchWin
        : Balancing.Instance.LeaguePointsForMatchParticipation);
}
