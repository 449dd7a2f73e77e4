namespace Marchwyn.Network;

/// <summary>The join routine: reaches the lobby and requests a room.</summary>
public sealed partial class NetworkController
{
    private const int LastRegionToSwitchTo = 10;
    private const float PollSeconds = 0.2f;
    private const float LobbyTimeoutSeconds = 3;
    private const float LobbyRetryTimeoutSeconds = 4;
    private const float RoomTimeoutSeconds = 15;

    public delegate void OnConnectedToNetworkHandler();

    public static event OnConnectedToNetworkHandler? OnConnectedToNetwork;

    public delegate void OnConnectToRoomHandler();

    public static event OnConnectToRoomHandler? OnConnectToRoom;

    // while set, the join routine handles connection failures by retrying
    private bool isWaitingForLobby;

    private IEnumerator<Wait> JoinRandomRoomOrCreateNewRoom(string joinRoomCode)
    {
        SetPlayMode();
        GameController.Instance.RestartGame();
        IsConnectionLost = false;
        failedRequests = 0;
        yield return Wait.EndOfFrame;

        bool isWithFriends = joinRoomCode.Length > 0;
        if (IsTutorialMatch || (!isWithFriends && !Client.IsConnected))
            UseOfflineMode = true;
        int? friendsRegion = isWithFriends ? GetOtherRegion(joinRoomCode) : null;
        yield return StartRoutine(WaitForLobby(friendsRegion));
        // a friends' match is impossible offline
        if (!IsReadyIn(friendsRegion) || (isWithFriends && Client.IsOffline && !IsTutorialMatch))
        {
            DisconnectFromServer();
            AbortMatchEntry(showError: true);
            yield break;
        }
        // stored only after connecting, so that a mistyped code cannot select an unreachable region
        if (friendsRegion is { } region)
            OptionController.Instance.ChangePreferedRegion(region);
        OnConnectedToNetwork?.Invoke();
        yield return Wait.EndOfFrame;

        AnalyticsController.Instance.BattleStartType = "";
        // who waits in the room sees him before he has its arena
        PublishLevels();
        if (isTryToReconnect)
            Client.JoinRoom(joinRoomCode);
        else if (isWithFriends)
            RequestFriendsRoom(joinRoomCode);
        else
            RequestRoom();
        OnConnectToRoom?.Invoke();
        yield return StartRoutine(WaitForRoom());
    }

    /// <summary>The code's region, if it differs from the current one and can be switched to.</summary>
    private int? GetOtherRegion(string joinRoomCode)
    {
        if (isTryToReconnect || IsPublicRoom(joinRoomCode))
            return null;
        int region = RoomCode.RegionOf(joinRoomCode);
        return region is Region.Best or > LastRegionToSwitchTo || region == Client.RegionCode || Client.IsOffline
            ? null
            : region;
    }

    private static bool IsReadyIn(int? region) => Client.IsReady && (region is null || Client.RegionCode == region);

    /// <summary>Waits for the lobby, and reconnects once after a timeout.</summary>
    private IEnumerator<Wait> WaitForLobby(int? region)
    {
        isWaitingForLobby = true;
        try
        {
            if (region is { } other)
                ReconnectTo(other);
            yield return UntilReady(region, LobbyTimeoutSeconds);
            if (IsReadyIn(region))
                yield break;
            ReconnectTo(region ?? PreferedRegion);
            yield return UntilReady(region, LobbyRetryTimeoutSeconds);
        }
        finally
        {
            isWaitingForLobby = false;
        }
    }

    private static void ReconnectTo(int region)
    {
        Client.Disconnect();
        Client.Connect(region);
    }

    private static Wait UntilReady(int? region, float timeoutSeconds)
    {
        double end = Time.ExactNow + timeoutSeconds;
        return Wait.Until(() => IsReadyIn(region) || Time.ExactNow >= end, PollSeconds);
    }
}
