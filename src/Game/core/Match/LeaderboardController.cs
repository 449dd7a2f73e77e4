namespace Marchwyn.Core;

/// <summary>The scoreboard of a match. It also ends the round.</summary>
public sealed partial class LeaderboardController : Component
{
    public delegate void OnPlayerPointsChangedHandler(PointIncreaseSource source, uint points);

    public static event OnPlayerPointsChangedHandler? OnPlayerPointsChanged;

    public delegate void OnRoundFinishedHandler(RoomPlayer playerWhoWon);

    public static event OnRoundFinishedHandler? OnRoundFinished;

    public delegate void OnLeaderboardChangedHandler(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard);

    public static event OnLeaderboardChangedHandler? OnLeaderboardChanged;

    private readonly OrderedDictionary<RoomPlayer, PlayerScore> leaderboard = [];

    public static LeaderboardController Instance { get; private set; }

    public bool HasPlayerWonRound { get; private set; }

    /// <summary>What the local player got points for last.</summary>
    public PointIncreaseSource LastPointIncreaseSource { get; private set; }

    /// <summary>Tells all players what one of them gained.</summary>
    public void AddScoreToPlayer(int swarmGroupId, string playerID, int score, int kill, int death, byte status, PointIncreaseSource source)
    {
    }

    /// <summary>Bots get no points.</summary>
    public void AddScoreToBot(int swarmGroupId, string botName, int botScore, int kill, int death, byte status, PointIncreaseSource source)
    {
    }

    public void SendPlayerQuitGameRpc()
    {
    }

    public void RemoveBot(string botName)
    {
    }

    public void ClearCurrentLeaderboard() => leaderboard.Clear();

    public OrderedDictionary<RoomPlayer, PlayerScore> GetCurrentLeaderboard() => leaderboard;

    public int CalcCurrentPlayerRank() => CalcCurrentPlayerRank(Multiplayer.Client.LocalPlayer.UserId, false);

    public int CalcCurrentPlayerRank(string user, bool isBot) => 1;

    public uint GetScoreOfPlayer(int swarmGroupId) => 0;

    public uint GetLeaderScore() => 0;

    public uint GetLastPlayerScore() => 0;

    public string GetPlayerName(int swarmGroupId) => "unknown";

    /// <summary>The round's time has run out.</summary>
    public void TimeIsUp()
    {
    }

    protected override void Created() => Instance = this;
}
