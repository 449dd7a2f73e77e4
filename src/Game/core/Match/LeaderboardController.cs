namespace Marchwyn.Core;

/// <summary>
/// The scoreboard of a match. Every client keeps its own: it hears new totals, not gains, so what several of them report
/// counts once. It also ends the round.
/// </summary>
public sealed partial class LeaderboardController : Component
{
    public delegate void OnLeaderboardChangedHandler(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard);

    public static event OnLeaderboardChangedHandler? OnLeaderboardChanged;

    private readonly OrderedDictionary<RoomPlayer, PlayerScore> leaderboard = [];

    // who comes takes the place of who left last: the order decides between equal scores
    private readonly Stack<int> freePlaces = [];

    public static LeaderboardController Instance { get; private set; }

    /// <summary>What the local player got points for last.</summary>
    public PointIncreaseSource LastPointIncreaseSource { get; private set; }

    public void ClearCurrentLeaderboard()
    {
        leaderboard.Clear();
        freePlaces.Clear();
    }

    public OrderedDictionary<RoomPlayer, PlayerScore> GetCurrentLeaderboard() => leaderboard;

    /// <summary>
    /// Bots have no row, and a player of the same name keeps his, but whoever shows the rows is told all the same.
    /// </summary>
    public void RemoveBot(string botName) => OnLeaderboardChanged?.Invoke(leaderboard);

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        ClearCurrentLeaderboard();
        GameController.OnRestart += HandleOnRestart;
        Multiplayer.Client.PlayerJoined += HandlePlayerJoined;
        Multiplayer.Client.PlayerLeft += HandlePlayerLeft;
    }

    protected override void Disabled()
    {
        GameController.OnRestart -= HandleOnRestart;
        Multiplayer.Client.PlayerJoined -= HandlePlayerJoined;
        Multiplayer.Client.PlayerLeft -= HandlePlayerLeft;
    }

    private void HandleOnRestart()
    {
        isRoundFinished = false;
        ClearCurrentLeaderboard();
    }

    private void HandlePlayerJoined(RoomPlayer player)
    {
        int nothing = Helpers.ConvertUintToInt(0);
        OnPlayerScore(NoArmy, TextHash.Of(player.UserId), nothing, nothing, nothing, 0, 0);
        OnLeaderboardChanged?.Invoke(leaderboard);
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        if (isRoundFinished)
            return;
        Remove(player);
        OnLeaderboardChanged?.Invoke(leaderboard);
    }

    private void Add(RoomPlayer player, PlayerScore score)
    {
        if (freePlaces.TryPop(out int place))
            leaderboard.Insert(place, player, score);
        else
            leaderboard.Add(player, score);
    }

    private void Remove(RoomPlayer? player)
    {
        int place = player is null or { IsLocal: true } ? -1 : leaderboard.IndexOf(player);
        if (place < 0)
            return;
        leaderboard.RemoveAt(place);
        freePlaces.Push(place);
    }
}
