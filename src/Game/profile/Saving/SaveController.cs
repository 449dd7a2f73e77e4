namespace Marchwyn.Profile;

using System.Globalization;

/// <summary>Decides when the game state is saved and loaded; <see cref="SaveSteps"/> lists what it consists of.</summary>
public sealed partial class SaveController : Component
{
    internal const string PlayedTimeKey = "PlayedTime";
    private const float RefreshDelaySeconds = 0.5f;

    public delegate void SaveGameLoadedHandler();

    /// <summary>Raised after every load that is not a refresh.</summary>
    public static event SaveGameLoadedHandler? OnSaveGameLoaded;

    private long ticksTimePlayedInSaveGame;
    private DateTime timeWhenSaveGameWasLoaded;
    private SaveGame? currentSaveGame;
    private Routine? nameQuestion;
    private bool isPlayerRegisteredOrInOfflineMode;

    public static SaveController Instance { get; private set; }

    /// <summary>Nothing is saved until this is set, because it would overwrite the player's progress.</summary>
    public bool SavegameLoaded { get; private set; }

    /// <summary>In ticks. A clock that is set back takes nothing away from the loaded time.</summary>
    private long PlayedTime =>
        ticksTimePlayedInSaveGame + Math.Max((DeviceClock.Now - timeWhenSaveGameWasLoaded).Ticks, 0);

    /// <summary>Saves everything; inside a commit, that happens at its end.</summary>
    public void Save()
    {
        if (!SavegameLoaded)
            return;
        WriteNow();
        DebugController.Log("Game saved local!");
    }

    public void LoadSave() => LoadSave(new SaveGame(), isOverride: false, isRefresh: false);

    /// <summary>Reloads every controller from its own keys.</summary>
    public void LoadSaveRefresh() =>
        Transact(() =>
        {
            // the keys may be older than what the player has done since he came back
            SaveSteps.SaveAll();
            LoadSave(new SaveGame(), isOverride: false, isRefresh: true);
        });

    /// <summary>Loads the record. A cloud record is only offered to the player, unless it is an override.</summary>
    public void LoadSave(SaveGame saveGame, bool isOverride, bool isRefresh)
    {
        if (saveGame.IsCloudSave && !isOverride && !IsBetaVersion)
            OfferCloudSave(saveGame);
        else
            Transact(() => Load(saveGame, isOverride, isRefresh));
    }

    /// <summary>Starts the registration with the backend if it is due; a player without a name is asked first.</summary>
    public void RegisterPlayer()
    {
        var backend = ServerCommunicationController.Instance;
        if (
            TutorialController.Instance.IsInTutorial
            || backend.IsRegisteredOnServer
            || !backend.IsBackendOn
            || backend.IsWaitingFor(RequestType.UserRegister)
        )
            return;
        GameState.Instance.UserIdFromServer = GameState.Unregistered;
        if (!Player.Instance.HasDefaultName)
            backend.Register(Player.Instance.PlayerName);
        else if (nameQuestion is not { IsDone: false })
            nameQuestion = StartRoutine(AskForName());
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        ServerCommunicationController.OnPlayerRegisteredFailed += HandleOnPlayerRegisteredFailed;
        GameState.OnDeviceIdFetched += HandleOnDeviceIdFetched;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        Multiplayer.Client.LobbyJoined += HandleLobbyJoined;
    }

    protected override void Disabled()
    {
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        ServerCommunicationController.OnPlayerRegisteredFailed -= HandleOnPlayerRegisteredFailed;
        GameState.OnDeviceIdFetched -= HandleOnDeviceIdFetched;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        Multiplayer.Client.LobbyJoined -= HandleLobbyJoined;
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
            SaveAndWait();
        else if (IsRefreshDue())
            CallLater(nameof(LoadSaveRefresh), RefreshDelaySeconds);
    }

    protected override void Quitting() => SaveAndWait();

    private static IEnumerator<Wait> AskForName()
    {
        yield return Wait.Until(static () =>
            LeagueDataController.AreMenusFree() && !TutorialController.Instance.IsPlayingLateLesson
        );
        if (Player.Instance.HasDefaultName && !ServerCommunicationController.Instance.IsRegisteredOnServer)
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);
    }

    private bool IsRefreshDue() =>
        SavegameLoaded
        && TutorialController.Instance.CurrentTutorialStep >= TutorialSteps.ChestTutorial
        && MainUIController.Instance.CurrentGameScreen
            is not (GameScreen.MainScreen or GameScreen.Shop or GameScreen.Hero or GameScreen.SkillCardMenu)
        && UIFeedbackController.Instance.CurrentFeedbackScreen
            is not (FeedbackScreen.ChestPreview or FeedbackScreen.ChestResult);

    private void Load(SaveGame saveGame, bool isOverride, bool isRefresh)
    {
        if (!SavegameLoaded)
            BackendAddress.ReadFromTuning();
        SaveSteps.LoadAll(saveGame);
        if (GameState.Instance.DeviceId.Length == 0)
            SafeCall.Run(this, GameState.Instance.LoadDeviceID);
        else
            SafeCall.Run(this, RegisterPlayer);

        // the extra tick keeps an accepted record from being offered again
        ticksTimePlayedInSaveGame = isOverride ? saveGame.PlayedTime + 1 : Preferences.GetLong(PlayedTimeKey);
        timeWhenSaveGameWasLoaded = DeviceClock.Now;
        DebugController.Log("Game Loaded!");
        SavegameLoaded = true;
        if (isRefresh)
            return;
        SafeCall.Raise(this, OnSaveGameLoaded, static handler => handler());
        PendingRewards.GrantAll();
    }

    private void WriteValues()
    {
        currentSaveGame = SaveSteps.SaveAll();
        currentSaveGame.PlayedTime = PlayedTime;
        Preferences.Set(PlayedTimeKey, currentSaveGame.PlayedTime.ToString(CultureInfo.InvariantCulture));
    }

    private void HandleOnPlayerRegistered(string userIdFromServer)
    {
        DebugController.Log("HandleOnPlayerRegistered: " + userIdFromServer);
        isPlayerRegisteredOrInOfflineMode = true;
    }

    private void HandleOnPlayerRegisteredFailed(bool isBackendServerOnline)
    {
        DebugController.Log("HandleOnPlayerRegisteredFailed");
        if (!isPlayerRegisteredOrInOfflineMode)
            GameState.Instance.UserIdFromServer = GameState.Unregistered;
    }

    /// <summary>
    /// The server may have been started after this game. Without an account the player would have no league there, and
    /// could not prove that his friends' code is his. On the way into a room it waits, because it changes that code; a
    /// player who has put off choosing a name isn't asked each time.
    /// </summary>
    private void HandleLobbyJoined()
    {
        if (SavegameLoaded && !Player.Instance.HasDefaultName && !NetworkController.Instance.IsEnteringRoom)
            RegisterPlayer();
    }

    private void HandleOnDeviceIdFetched(string deviceId)
    {
        GameState.Instance.DeviceId = deviceId;
        RegisterPlayer();
    }
}
