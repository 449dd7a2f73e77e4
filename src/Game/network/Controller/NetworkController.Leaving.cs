namespace Marchwyn.Network;

/// <summary>Leaving a match: to the menus or into the next room.</summary>
public sealed partial class NetworkController
{
    private const float LeaveRoomDelaySeconds = 2.5f;
    private const float UnloadArenaDelaySeconds = 3;
    private const float ReturnStepSeconds = 0.5f;

    public delegate void OnEmptySceneLoadedHandler();

    public static event OnEmptySceneLoadedHandler? OnEmptySceneLoaded;

    public void LeaveRoom()
    {
        isStillJoinOrCreateRoom = isTryToReconnect = false;
        if (Client.IsInRoom)
            Client.LeaveRoom();
        // a pending join can only be cancelled by disconnecting
        else if (Client.State == ClientState.Joining)
            Client.Disconnect();
    }

    /// <summary>Unloads the arena.</summary>
    public void LoadEmptyScene()
    {
        Scenes.LoadLevel(SceneNames.Empty);
        if (Scenes.FindByTag("ArenaAsset")?.Scene is { } decoration)
            Scenes.Unload(decoration.Name);
        OnEmptySceneLoaded?.Invoke();
        World.Current.KeepsScreenOn = false;
    }

    public IEnumerator<Wait> StopTryToConnectAndGoBackToMainScreen()
    {
        AbortMatchEntry(showError: true);
        yield return Wait.Until(() => returnRoutine is not { IsDone: false });
    }

    /// <summary>Continues in the named room, or in any matching room when the name is empty.</summary>
    public void LeaveAndJoinNewRoom(string newRoomName)
    {
        if (isStillJoinOrCreateRoom)
            return;
        IsActiveLeaveRoom = isStillJoinOrCreateRoom = true;
        CancelPendingMatchEnd();
        StartRoutine(LeaveForNextMatch(newRoomName));
    }

    /// <summary>Cancels the last match's delayed steps, which would otherwise hit the new match.</summary>
    private void CancelPendingMatchEnd()
    {
        returnRoutine?.Stop();
        CancelCalls(nameof(LeaveRoom));
        CancelCalls(nameof(LoadEmptyScene));
        CancelCalls(nameof(ActivateMasterClientCheck));
        canChangeMasterClient = false;
    }

    private IEnumerator<Wait> LeaveForNextMatch(string newRoomName)
    {
        if (Client.IsInRoom)
            Client.LeaveRoom();
        // the next match loads its own
        GUIController.Instance.DisablePanels(true);
        // the next match resets them, and no result screen comes in between
        GameController.Instance.BookLeaguePoints();
        // unloading the arena destroys the old army, which must not cancel the new match
        GameController.Instance.GameCanceled = true;
        LoadEmptyScene();
        yield return Wait.Until(static () => Scenes.LevelName == SceneNames.Empty);
        StartRoutine(PrepareToConnectToRoom(newRoomName));
    }

    private IEnumerator<Wait> ReturnToMainScreen(bool showError, JoinFailure? refusal)
    {
        if (showError)
            DebugController.LogWarning("StopTryToConnectAndGoBackToMainScreen");
        GUIController.Instance.DisablePanels(true);
        yield return Wait.Seconds(ReturnStepSeconds);
        LeaveRoom();
        yield return Wait.Seconds(ReturnStepSeconds);
        LoadEmptyScene();
        yield return Wait.Seconds(ReturnStepSeconds);
        if (!GameServer.IsReachable)
            DisconnectFromServer();
        UIFeedbackController.Instance.CloseFeedbackScreen();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        yield return Wait.Seconds(ReturnStepSeconds);
        LogoAnimationCanvas.Instance.GoToIdle();
        yield return Wait.Seconds(ReturnStepSeconds);
        if (refusal is JoinFailure.Full or JoinFailure.Closed or JoinFailure.NameTaken or JoinFailure.NoSuchRoom)
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.FriendMatch, refusal, RequestedCode);
        else if (showError)
            UIFeedbackController.Instance.OpenFeedbackScreen(
                GameServer.IsReachable ? FeedbackScreen.ServerProblem : FeedbackScreen.ConnectionLost
            );
    }

    /// <summary>Leaves after a delay, during which the winner is shown.</summary>
    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        canChangeMasterClient = isStillJoinOrCreateRoom = false;
        CallLater(nameof(LeaveRoom), LeaveRoomDelaySeconds);
        CallLater(nameof(LoadEmptyScene), UnloadArenaDelaySeconds);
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
        CountFruitlessMatch();
        LeaderboardController.Instance.ClearCurrentLeaderboard();
        CleanUp();
    }
}
