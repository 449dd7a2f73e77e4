namespace Marchwyn.Profile;

/// <summary>The player's league: his group, his stage on the road map, and what the screens ask about them.</summary>
public sealed partial class LeagueDataController : Component
{
    public const int MaxStage = 9;

    private const string StartSeenKey = "LeagueStart";
    private const int MinPlayers = 6;
    private const float MinProgress = 0.2f;

    /// <summary>By stage.</summary>
    private static readonly string[] LeagueIDs = ["-1", "1-1", "1-2", "1-3", "2-1", "2-2", "2-3", "3-1", "3-2", "3-3"];

    public delegate void OnLeagueDataUpdatedHandler(LeagueDataEntry leagueDataEntry);

    public static event OnLeagueDataUpdatedHandler? OnLeagueDataUpdated;

    public static LeagueDataController Instance { get; private set; }

    public LeagueDataEntry CurrentLeagueData { get; private set; }

    /// <summary>The group of the last finished season.</summary>
    public LeagueDataEntry FinishedLeagueData { get; private set; }

    /// <summary>0 is the bot league, 1 to 9 are "1-1" to "3-3", and 10 means that "3-3" is won.</summary>
    public int CurrentPlayerStage { get; private set; }

    public DateTime LastLeagueDataUpdateDateTime { get; private set; } = DateTime.UnixEpoch;

    /// <summary>Points can be booked: the bot league is active, or it is over and the player is registered.</summary>
    public bool AcceptsPoints => IsBotLeagueActive || (HasBotLeagueBegun && Backend.IsRegisteredOnServer);

    private static ServerCommunicationController Backend => ServerCommunicationController.Instance;

    public void UpdateLeagueData(bool forceUpdate)
    {
        DebugController.Log("### UpdateLeagueData");
        Backend.GetLeagueData(forceUpdate);
    }

    public void UpdateLeagueScore(int score)
    {
        DebugController.Log("#### UpdateLeagueScore - score: " + score);
        if (IsBotLeagueActive)
            UpdateBotLeague(score);
        else if (score > 0)
            Backend.UpdateAutoLeagueScore(score);
    }

    public bool HasSeenLeagueStartCutscene() =>
        !CurrentLeagueData.IsRunning || Preferences.GetBool(BackendAddress.GetKey(StartSeenKey));

    public void SetSeenLeagueStartCutscene(bool seen)
    {
        Preferences.Set(BackendAddress.GetKey(StartSeenKey), seen);
        SaveController.RequestSave();
    }

    public bool HasReachedHighestStage() => CurrentPlayerStage > MaxStage;

    /// <summary>0 to 9; it selects the arena.</summary>
    public int GetClampedPlayerStage() => Math.Clamp(CurrentPlayerStage, 0, MaxStage);

    /// <summary>The player's row, or an empty one with his id.</summary>
    public ScoreEntry GetPlayerScoreEntry() =>
        HasPlayerRow
            ? CurrentLeagueData.Scores[GetCurrentPlayerRank() - 1]
            : new ScoreEntry(GameState.Instance.UserIdFromServer);

    /// <summary>From 1; without a row, one more than the last.</summary>
    public int GetCurrentPlayerRank() =>
        1 + CurrentLeagueData.Scores.TakeWhile(static row => row.UserId != GameState.Instance.UserIdFromServer).Count();

    [PublicAPI]
    public string GetLeagueScoresCommaSeparatedString() =>
        string.Join(',', CurrentLeagueData.Scores.Select(static row => row.Score));

    public int GetLeagueIndexByLeagueString(string? index) => Math.Max(Array.IndexOf(LeagueIDs, index), 0);

    /// <summary>The length of a player's bar: 0.2 for the lowest score of the group, 1 for the highest.</summary>
    public float GetFillamountLeagueProgress(LeaguePlayer player)
    {
        var rows = CurrentLeagueData.Scores;
        if (!CurrentLeagueData.IsRunning || rows.Count == 0)
            return 1;
        int lowest = rows.Min(static row => row.Score);
        int highest = rows.Max(static row => row.Score);
        return lowest == highest ? 1 : Helpers.FXLinear(player.Score, lowest, highest, MinProgress, 1, true);
    }

    [PublicAPI]
    public Phase GetCurrentLeaguePhase() =>
        CurrentLeagueData.IsRunning ? Phase.Playing
        : CurrentLeagueData.Scores.Count < MinPlayers ? Phase.Joining
        : Phase.Ended;

    // for the debug panel
    public void IncreaseLeague() => ChangeStage(1);

    public void DecreaseLeague() => ChangeStage(-1);

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        ServerCommunicationController.OnServerRequestFailed += HandleOnServerRequestFailed;
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        LocalNotificationController.OnNotificationsCleared += HandleOnNotificationsCleared;
        SaveController.OnSaveGameLoaded += StartShowingBotLeagueLadder;
        Player.OnPlayerNameChanged += HandleOnPlayerNameChanged;
    }

    protected override void Disabled()
    {
        ServerCommunicationController.OnServerRequestFailed -= HandleOnServerRequestFailed;
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        LocalNotificationController.OnNotificationsCleared -= HandleOnNotificationsCleared;
        SaveController.OnSaveGameLoaded -= StartShowingBotLeagueLadder;
        Player.OnPlayerNameChanged -= HandleOnPlayerNameChanged;
    }

    private bool HasPlayerRow => GetCurrentPlayerRank() <= CurrentLeagueData.Scores.Count;

    private void ChangeStage(int step)
    {
        CurrentPlayerStage = Math.Clamp(CurrentPlayerStage + step, 0, MaxStage + 1);
        RaiseUpdated();
    }

    // a screen that fails must not undo the commit that brought the data
    private void RaiseUpdated() =>
        SafeCall.Raise(this, OnLeagueDataUpdated, static handler => handler(Instance.CurrentLeagueData));

    private void HandleOnPlayerNameChanged(string name)
    {
        // the other leagues get it from the backend
        if (IsBotLeagueActive)
            RefreshBotLeague();
    }

    private void HandleOnPlayerRegistered(string userIdFromServer)
    {
        // the player's row in the bot league carries his id
        if (IsBotLeagueActive)
            RefreshBotLeague();
        else
            AskForLeagueAndGifts();
    }

    private void AskForLeagueAndGifts()
    {
        // the first match is played on the home island, whatever league the server has ready
        if (!HasBotLeagueBegun)
            return;
        OfferController.Instance.CheckFinishedOffers();
        UpdateLeagueData(true);
    }
}
