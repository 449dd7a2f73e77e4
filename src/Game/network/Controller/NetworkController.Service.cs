namespace Marchwyn.Network;

/// <summary>What the service tells about the connection.</summary>
public sealed partial class NetworkController
{
    public delegate void OnConnectToLobbyHandler();

    public static event OnConnectToLobbyHandler? OnConnectToLobby;

    public delegate void OnRoomListUpdateHandler();

    public static event OnRoomListUpdateHandler? OnRoomListUpdate;

    private Routine? wayBack;

    /// <summary>Between menu and battle. While the program starts, the screen before is the same one.</summary>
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
        hasRegionFailed = false;
        UseOfflineMode = false;
        OnConnectToLobby?.Invoke();
    }

    private void HandleRoomListChanged() => OnRoomListUpdate?.Invoke();

    /// <summary>A connection was lost, or none came about.</summary>
    private void HandleConnectionFailed(ConnectionFailure cause)
    {
        DebugController.LogWarning($"Connection failed: {cause}");
        // one that was only lost may be back at once
        hasRegionFailed = connectedAt == 0 && Client.RegionCode == PreferedRegion;
        ReconnectSoon();
        if (!isWaitingForLobby)
            LeaveLostMatch();
    }

    /// <summary>Whatever the player was doing, he must not stay where nothing goes on any more.</summary>
    private void LeaveLostMatch()
    {
        if (IsActiveLeaveRoom && !isStillJoinOrCreateRoom)
        {
            IsActiveLeaveRoom = false;
            LogoAnimationCanvas.Instance.GoToIdle();
            return;
        }
        if (MainUIController.Instance.CurrentGameScreen == GameScreen.Battle && !IsConnectionLost)
        {
            LiveMissionController.Instance.StopLiveMission();
            GUIController.Instance.ShowLostConnectionUI();
        }
        else if (IsWaitingForMatch)
            GiveUpMatch(isFault: true);
        TimeController.Instance.StopBattleTimer();
        IsConnectionLost = true;
    }

    /// <summary>Stops everything that leads into a match and returns to the menus. Only one return runs at a time.</summary>
    internal void GiveUpMatch(bool isFault)
    {
        if (wayBack is { IsDone: false })
            return;
        StopRoutines();
        LogoAnimationCanvas.Instance.StopCountdowns();
        // a room that answers only now is not entered
        isStillJoinOrCreateRoom = false;
        wayBack = StartRoutine(GoBackToMainScreen(isFault));
    }
}
