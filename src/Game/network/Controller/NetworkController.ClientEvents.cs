namespace Marchwyn.Network;

/// <summary>Handlers of the rooms client's connection events.</summary>
public sealed partial class NetworkController
{
    public delegate void OnConnectToLobbyHandler();

    [PublicAPI]
    public static event OnConnectToLobbyHandler? OnConnectToLobby;

    public delegate void OnRoomListUpdateHandler();

    [PublicAPI]
    public static event OnRoomListUpdateHandler? OnRoomListUpdate;

    private Routine? returnRoutine;
    private bool wasToldOfVersion;

    /// <summary>The server needs another version of the game, so there is nobody to fight but bots.</summary>
    public bool IsWrongVersion { get; private set; }

    /// <summary>
    /// The loading screen of a match is open. At app start, the previous screen equals the current one.
    /// </summary>
    private static bool IsWaitingForMatch =>
        MainUIController.Instance is { CurrentGameScreen: GameScreen.Loading or GameScreen.Waiting } screens
        && screens.PreviousGameScreen != screens.CurrentGameScreen;

    private void HandleConnected()
    {
        CancelCalls(nameof(Reconnect));
        connectedAt = Time.Real;
        OnConnectToLobby?.Invoke();
    }

    private void HandleLobbyJoined()
    {
        SocialLoginController.Instance.LoadFriendList();
        IsConnectionLost = false;
        IsWrongVersion = false;
        hasRegionFailed = false;
        UseOfflineMode = false;
        OnConnectToLobby?.Invoke();
    }

    private void HandleRoomListChanged() => OnRoomListUpdate?.Invoke();

    /// <summary>The connection was lost or could not be established.</summary>
    private void HandleConnectionFailed(ConnectionFailure cause)
    {
        DebugController.LogWarning($"Connection failed: {cause}");
        IsWrongVersion = cause == ConnectionFailure.WrongVersion;
        // only a failed attempt counts against the region; a lost connection may return at once
        hasRegionFailed = connectedAt == 0 && Client.RegionCode == PreferedRegion;
        // a full server gave the place of somebody in his menus to a newcomer: he gets one again when he wants to play
        if (cause == ConnectionFailure.ServerFull && connectedAt > 0)
            (connectedAt, reconnectDelaySeconds) = (0, MaxReconnectDelaySeconds);
        ScheduleReconnect();
        if (!isWaitingForLobby)
            HandleConnectionLoss();
    }

    /// <summary>Takes the player out of a match, or a match entry, that cannot continue.</summary>
    private void HandleConnectionLoss()
    {
        if (IsActiveLeaveRoom && !isStillJoinOrCreateRoom)
        {
            IsActiveLeaveRoom = false;
            LogoAnimationCanvas.Instance.GoToIdle();
            return;
        }
        // the popup would cover the result of a match that is just being left
        bool isInBattle =
            MainUIController.Instance.CurrentGameScreen == GameScreen.Battle && !GameController.Instance.GameCanceled;
        if (isInBattle && !IsConnectionLost)
        {
            CountFruitlessMatch();
            LiveMissionController.Instance.StopLiveMission();
            GUIController.Instance.ShowLostConnectionUI();
        }
        else if (IsWaitingForMatch)
            AbortMatchEntry(showError: true);
        TimeController.Instance.StopBattleTimer();
        IsConnectionLost = true;
    }

    /// <summary>
    /// Stops everything that leads into a match and returns to the menus. Only one return runs at a time.
    /// </summary>
    /// <param name="refusal">Why the player was not let into a friends' room.</param>
    internal void AbortMatchEntry(bool showError, JoinFailure? refusal = null)
    {
        if (returnRoutine is { IsDone: false })
            return;
        StopRoutines();
        LogoAnimationCanvas.Instance.StopCountdowns();
        // a join that completes later must not start the match
        isStillJoinOrCreateRoom = isTryToReconnect = false;
        returnRoutine = StartRoutine(ReturnToMainScreen(showError, refusal));
    }
}
