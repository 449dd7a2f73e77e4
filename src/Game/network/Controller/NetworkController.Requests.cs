namespace Marchwyn.Network;

/// <summary>Room requests, and creating a room when none can be joined.</summary>
public sealed partial class NetworkController
{
    private const int MaxFailedRequests = 5;

    private int failedRequests;

    /// <summary>Creates a room that matchmaking can find by its properties.</summary>
    public void CreateNewRoom(IReadOnlyList<PlayerData> invitedPlayerDatas)
    {
        GameController.Instance.RestartGame();
        var options = GetMatchOptions(GetMaxPlayerCount(), !IsPrivateRoom);
        options.IsOpen = !IsPrivateRoom;
        Client.CreateRoom(
            OverrideJoinThisRoom.Length > 0 ? PublicRoomPrefix + OverrideJoinThisRoom : CreateRoomName(),
            options
        );
        foreach (var friend in invitedPlayerDatas)
            ServerCommunicationController.Instance.SendInvitePush(friend.PlayerID);
    }

    /// <summary>Creates the tutorial's room; the client is already offline.</summary>
    public void CreateTutorialRoom()
    {
        World.Current.KeepsScreenOn = true;
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Tutorial;
        AtlasManager.Instance.SwitchLevelAtlas(-1);
        Client.LoadLevel(SceneNames.Tutorial);
        var options = GetNewRoomOptions(1, false);
        options.IsOpen = false;
        options.Properties = GetCustomProperties();
        Client.CreateRoom(CreateRoomName(), options);
        OnConnectToRoom?.Invoke();
    }

    public IEnumerator<Wait> StartNetworkReconnectAndCreateNewRoom()
    {
        yield return StartRoutine(WaitForLobby(null));
        yield return Wait.EndOfFrame;
        if (Client.IsReady)
            CreateNewRoom([]);
        else
            AbortMatchEntry(showError: true);
    }

    private void RequestFriendsRoom(string joinRoomCode)
    {
        var options = GetMatchOptions(Balancing.Instance.MaxPlayersPerRoomCount, isVisible: false);
        // a player who opens his own room must not end up in an old match of his friends, unless he asks for it
        if (joinRoomCode == JoinRoomCode && joinRoomCode != RoomCode.Normalize(TypedCode))
            Client.CreateRoom(joinRoomCode, options);
        else
            Client.JoinOrCreateRoom(joinRoomCode, options);
        AnalyticsController.Instance.LogEvent("JoinedOrCreatedFriendsMatch");
    }

    private void RequestRoom()
    {
        if (Level.PlayerLevel >= Balancing.Instance.MultiPlayerUnlockLevel && fruitlessMatches >= MaxFruitlessMatches)
            CreateNewRoom([]);
        else if (Level.PlayerLevel >= Balancing.Instance.MultiPlayerUnlockLevel)
        {
            var options = GetMatchOptions(GetMaxPlayerCount(), isVisible: true);
            Client.JoinRandomRoom(
                options.MaxPlayers,
                Balancing.Instance.UseExpectedCustomRoomProperties ? GetMatchProperties() : options.Properties
            );
        }
        else
        {
            // alone against bots
            var options = GetMatchOptions(GetMaxPlayerCount(), isVisible: false);
            options.IsOpen = false;
            Client.CreateRoom(CreateRoomName(), options);
        }
        AnalyticsController.Instance.LogEvent("JoinedOrCreatedOnlineMatch");
    }

    /// <summary>Aborts the match entry when the server does not answer the room request in time.</summary>
    private IEnumerator<Wait> WaitForRoom()
    {
        double end = Time.ExactNow + RoomTimeoutSeconds;
        yield return Wait.Until(() => !isStillJoinOrCreateRoom || Client.IsInRoom || Time.ExactNow >= end, PollSeconds);
        // it may have been joined and left again in this frame
        if (!isStillJoinOrCreateRoom || Client.IsInRoom || Time.ExactNow < end)
            yield break;
        DisconnectFromServer();
        AbortMatchEntry(showError: true);
    }

    private void StartAnotherAttemptToCreateNewRoom(JoinFailure cause)
    {
        DebugController.Log($"No room to join: {cause}");
        if (!isStillJoinOrCreateRoom)
            return;
        if (isTryToReconnect)
            CancelReconnect();
        else if (RequestedCode is not null)
            AbortMatchEntry(showError: true, cause);
        else if (++failedRequests > MaxFailedRequests)
            AbortMatchEntry(showError: true);
        else if (Client.IsReady)
            CreateNewRoom([]);
        else
            StartRoutine(StartNetworkReconnectAndCreateNewRoom());
    }
}
