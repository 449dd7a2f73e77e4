namespace Marchwyn.Core;

/// <summary>
/// The scoreboard of a match. Every client keeps a copy with one row for each player of the room. Reports carry totals,
/// not gains, so a gain that several clients report counts once. The scoreboard also ends the round.
/// </summary>
public sealed partial class LeaderboardController : Component
{
    public delegate void OnLeaderboardChangedHandler(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard);

    public static event OnLeaderboardChangedHandler? OnLeaderboardChanged;

    // sorted by actor number: the order decides between equal scores, so it must be the same on all clients
    private readonly OrderedDictionary<RoomPlayer, PlayerScore> leaderboard = [];

    public static LeaderboardController Instance { get; private set; }

    /// <summary>The source of the local player's latest gain.</summary>
    public PointIncreaseSource LastPointIncreaseSource { get; private set; }

    private static RoomsClient Client => Multiplayer.Client;

    private NetworkView View => Object.GetRequired<NetworkView>();

    public void ClearCurrentLeaderboard() => leaderboard.Clear();

    public OrderedDictionary<RoomPlayer, PlayerScore> GetCurrentLeaderboard() => leaderboard;

    /// <summary>Only raises the change event: bots have no row, and a player of the same name keeps his.</summary>
    public void RemoveBot(string botName) => OnLeaderboardChanged?.Invoke(leaderboard);

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        ClearCurrentLeaderboard();
        GameController.OnRestart += HandleOnRestart;
        Client.RoomJoined += HandleRoomJoined;
        Client.PlayerJoined += HandlePlayerJoined;
        Client.PlayerLeft += HandlePlayerLeft;
        Client.MasterChanged += HandleMasterChanged;
    }

    protected override void Disabled()
    {
        GameController.OnRestart -= HandleOnRestart;
        Client.RoomJoined -= HandleRoomJoined;
        Client.PlayerJoined -= HandlePlayerJoined;
        Client.PlayerLeft -= HandlePlayerLeft;
        Client.MasterChanged -= HandleMasterChanged;
    }

    private void HandleOnRestart()
    {
        ResetRoundEnd();
        ClearCurrentLeaderboard();
        LastPointIncreaseSource = default;
    }

    private void HandleRoomJoined()
    {
        ClearCurrentLeaderboard();
        foreach (var player in Client.Room.Players)
            GetOrAddRow(player);
        RaiseLeaderboardChanged();
    }

    private void HandlePlayerJoined(RoomPlayer player)
    {
        GetOrAddRow(player);
        SendTotals(player);
        RaiseLeaderboardChanged();
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        if (hasWinner)
            return;
        leaderboard.Remove(player);
        RaiseLeaderboardChanged();
    }

    private void RaiseLeaderboardChanged()
    {
        // the others' scores change the local player's place too; once there is a winner, it is final
        if (!hasWinner)
            GameController.Instance.SetPlayerRank(CalcCurrentPlayerRank());
        OnLeaderboardChanged?.Invoke(leaderboard);
    }

    private PlayerScore GetOrAddRow(RoomPlayer player)
    {
        if (leaderboard.TryGetValue(player, out var row))
            return row;
        row = new PlayerScore { SwarmGroupID = NoArmy };
        leaderboard.Insert(leaderboard.Keys.Count(other => other.Actor < player.Actor), player, row);
        return row;
    }
}
