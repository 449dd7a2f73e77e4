namespace Marchwyn.Network;

/// <summary>The end of a match, and the ways on from there.</summary>
public sealed partial class NetworkController
{
    private const float LeaveAfterSeconds = 2.5f;
    private const float EmptyAfterSeconds = 3;
    private const float StepSeconds = 0.5f;

    public delegate void OnEmptySceneLoadedHandler();

    public static event OnEmptySceneLoadedHandler? OnEmptySceneLoaded;

    public void LeaveRoom()
    {
        isStillJoinOrCreateRoom = false;
        if (Client.IsInRoom)
            Client.LeaveRoom();
        // a room that is still on its way here can't be left
        else if (Client.State == ClientState.Joining)
            Client.Disconnect();
    }

    /// <summary>Takes the arena away.</summary>
    public void LoadEmptyScene()
    {
        Scenes.LoadLevel(SceneNames.Empty);
        Scenes.FindByTag("ArenaAsset")?.Destroy();
        OnEmptySceneLoaded?.Invoke();
    }

    public IEnumerator<Wait> StopTryToConnectAndGoBackToMainScreen()
    {
        GiveUpMatch(isFault: true);
        yield return Wait.Until(() => wayBack is not { IsDone: false });
    }

    /// <summary>Goes on into a new match: in the room of that name, or in any that fits.</summary>
    public void LeaveAndJoinNewRoom(string newRoomName)
    {
        if (isStillJoinOrCreateRoom)
            return;
        IsActiveLeaveRoom = isStillJoinOrCreateRoom = true;
        ForgetLastMatch();
        StartRoutine(LeaveForNextMatch(newRoomName));
    }

    /// <summary>What was still to come of it must not reach into the next one.</summary>
    private void ForgetLastMatch()
    {
        wayBack?.Stop();
        CancelCalls(nameof(LeaveRoom));
        CancelCalls(nameof(LoadEmptyScene));
        CancelCalls(nameof(ActivateMasterClientCheck));
        canChangeMasterClient = false;
    }

    private IEnumerator<Wait> LeaveForNextMatch(string newRoomName)
    {
        if (Client.IsInRoom)
            Client.LeaveRoom();
        // the old army goes with its island, and its end must not cancel the match that begins
        GameController.Instance.GameCanceled = true;
        LoadEmptyScene();
        yield return Wait.Until(static () => Scenes.LevelName == SceneNames.Empty);
        StartRoutine(PrepareToConnectToRoom(newRoomName));
    }

    private IEnumerator<Wait> GoBackToMainScreen(bool isFault)
    {
        DebugController.LogWarning("StopTryToConnectAndGoBackToMainScreen");
        GUIController.Instance.DisablePanels(true);
        yield return Wait.Seconds(StepSeconds);
        LeaveRoom();
        yield return Wait.Seconds(StepSeconds);
        LoadEmptyScene();
        yield return Wait.Seconds(StepSeconds);
        if (!GameServer.IsReachable)
            DisconnectFromServer();
        UIFeedbackController.Instance.CloseFeedbackScreen();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        yield return Wait.Seconds(StepSeconds);
        LogoAnimationCanvas.Instance.GoToIdle();
        yield return Wait.Seconds(StepSeconds);
        if (isFault)
            UIFeedbackController.Instance.OpenFeedbackScreen(
                GameServer.IsReachable ? FeedbackScreen.ServerProblem : FeedbackScreen.ConnectionLost
            );
    }

    /// <summary>The winner is shown for a moment.</summary>
    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        canChangeMasterClient = isStillJoinOrCreateRoom = false;
        CallLater(nameof(LeaveRoom), LeaveAfterSeconds);
        CallLater(nameof(LoadEmptyScene), EmptyAfterSeconds);
    }

    private void HandleOnPrepareCancelGame()
    {
        SwitchMasterClient();
        LeaveRoom();
        Client.Flush();
    }

    private void HandleOnCancelGame(bool forceCancel, bool isSkipWaitingTime)
    {
        canChangeMasterClient = false;
        roomName = "";
    }

    private void HandleRoomLeft()
    {
        LeaderboardController.Instance.ClearCurrentLeaderboard();
        CleanUp();
    }
}
