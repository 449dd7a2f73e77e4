namespace Marchwyn.UI;

using Row = Marchwyn.UI.LeaderboardItemData;

/// <summary>
/// The scoreboard view. Live, it follows the players still in the match; as a final result it lists all, once.
/// </summary>
public sealed partial class LeaderboardUI : Component
{
    private readonly List<Row> leaderboardItems = [];

    /// <summary>The view that was enabled last.</summary>
    public static LeaderboardUI Instance { get; private set; }

    /// <summary>The template of a row.</summary>
    public Template LeaderboardItemData { get; set; }

    /// <summary>The parent of the rows.</summary>
    public SceneObject Content { get; set; }

    /// <summary>The sign on the button that folds the board.</summary>
    public Text? SignText { get; set; }

    /// <summary>The background, shown while there are rows.</summary>
    public Image? Panel { get; set; }

    public SceneObject? CurrentMissionObject { get; set; }
    public bool IsFinalResult { get; set; }

    public void HandleOnLeaderboardChanged(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard)
    {
        leaderboardItems.RemoveAll(static row => !row.Exists());
        foreach (var (player, score) in leaderboard)
        {
            if (IsFinalResult)
                DebugController.Log($"### ({player.UserId} {player.Nickname}) Status: {score.Status}");
            if (score.Status == PlayerScoreStatus.Hidden)
                continue;
            if (leaderboardItems.Find(row => IsRowOf(row, player)) is { } existingRow)
                existingRow.SetLeaderboardItemData(player.Nickname, score);
            else
                AddRow(player, score);
        }
        if (!IsFinalResult)
            RemoveRowsOfLeavers(leaderboard);
        SortRows();
        Panel?.IsEnabled = leaderboardItems.Count > 0;
        if (SignText is null || !Object.IsActive)
            return;
        SignText.Object.Parent!.SetActive(leaderboardItems.Count > 0); // the sign is a child of its button
        SetItemVisibility();
    }

    /// <summary>The 1-based rank; the last rank for a player without a row.</summary>
    [PublicAPI]
    public int GetPlayerRank(string playerId)
    {
        int index = leaderboardItems.FindIndex(row => row.Id == playerId);
        return index < 0 ? leaderboardItems.Count : index + 1;
    }

    /// <summary>Some bot has more points than the player.</summary>
    [PublicAPI]
    public bool DidAiWonMatch()
    {
        var scores = LeaderboardController.Instance.GetCurrentLeaderboard();
        var client = Multiplayer.Client;
        uint own = scores.TryGetValue(client.LocalPlayer, out var score) ? score.Score : 0;
        return scores.Any(row => row.Value.Score > own && !client.Room.Players.Contains(row.Key));
    }

    protected override void Enabled()
    {
        Instance = this;
        CurrentMissionObject?.SetActive(!TutorialController.Instance.IsInTutorial);
        if (IsFinalResult)
            Clear();
        else
        {
            LeaderboardController.OnLeaderboardChanged += HandleOnLeaderboardChanged;
            LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
            SwarmGroupController.OnSwarmGroupStrengthChanged += HandleOnSwarmGroupStrengthChanged;
        }
        Refresh();
    }

    protected override void Disabled()
    {
        LeaderboardController.OnLeaderboardChanged -= HandleOnLeaderboardChanged;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        SwarmGroupController.OnSwarmGroupStrengthChanged -= HandleOnSwarmGroupStrengthChanged;
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn) => Refresh();

    private void Refresh() => HandleOnLeaderboardChanged(LeaderboardController.Instance.GetCurrentLeaderboard());

    private void Clear()
    {
        foreach (var row in Content.Children.ToArray())
            row.Destroy();
        leaderboardItems.Clear();
    }
}
