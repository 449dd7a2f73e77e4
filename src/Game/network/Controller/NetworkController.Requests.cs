namespace Marchwyn.Network;

/// <summary>Asks for rooms, and for another one when there is none.</summary>
public sealed partial class NetworkController
{
    private const int MostFailedRequests = 5;

    private int failedRequests;

    /// <summary>A fresh room for this player, which others find by what it is.</summary>
    public void CreateNewRoom(IReadOnlyList<PlayerData> invitedPlayerDatas)
    {
        GameController.Instance.RestartGame();
        var options = GetMatchOptions(GetMaxPlayerCount(), !IsPrivateRoom);
        options.IsOpen = !IsPrivateRoom;
        Client.CreateRoom(OverrideJoinThisRoom.Length > 0 ? $"Room_{OverrideJoinThisRoom}" : CreateRoomName(), options);
        IsJoinByRoomCode = false;
        IsCreatedNewRoom = true;
    }

    /// <summary>For the tutorial, which is offline already.</summary>
    public void CreateTutorialRoom()
    {
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Tutorial;
        AtlasManager.Instance.SwitchLevelAtlas(-1);
        Client.LoadLevel(SceneNames.Tutorial);
        var options = GetNewRoomOptions(1, false);
        options.IsOpen = false;
        options.Properties = GetCustomProperties();
        Client.CreateRoom(CreateRoomName(), options);
        OnConnectToRoom?.Invoke();
        IsCreatedNewRoom = true;
    }

    public IEnumerator<Wait> StartNetworkReconnectAndCreateNewRoom()
    {
        yield return StartRoutine(WaitForLobby(null));
        yield return Wait.EndOfFrame;
        if (Client.IsReady)
            CreateNewRoom([]);
        else
            GiveUpMatch(isFault: true);
    }

    private void AskForFriendsRoom(string joinRoomCode)
    {
        IsJoinByRoomCode = true;
        Client.JoinOrCreateRoom(
            joinRoomCode,
            GetMatchOptions(Balancing.Instance.MaxPlayersPerRoomCount, isVisible: false)
        );
        AnalyticsController.Instance.LogEvent("JoinedOrCreatedFriendsMatch");
    }

    private void AskForRoom()
    {
        IsJoinByRoomCode = false;
        if (Level.PlayerLevel >= Balancing.Instance.MultiPlayerUnlockLevel)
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

    /// <summary>A server that takes the request and never answers it would hold the player for ever.</summary>
    private IEnumerator<Wait> WaitForRoom()
    {
        double end = Time.ExactNow + AnswerPatience;
        yield return Wait.Until(() => !isStillJoinOrCreateRoom || Client.IsInRoom || Time.ExactNow >= end, PollSeconds);
        if (!isStillJoinOrCreateRoom || Client.IsInRoom)
            yield break;
        DisconnectFromServer();
        GiveUpMatch(isFault: true);
    }

    private void StartAnotherAttemptToCreateNewRoom(JoinFailure cause)
    {
        DebugController.Log($"No room to join: {cause}");
        if (!isStillJoinOrCreateRoom)
            return;
        if (++failedRequests > MostFailedRequests)
            GiveUpMatch(isFault: true);
        else if (Client.IsReady)
            CreateNewRoom([]);
        else
            StartRoutine(StartNetworkReconnectAndCreateNewRoom());
    }
}
