namespace Marchwyn.Network;

/// <summary>The request for a room, once the player is ready for a match.</summary>
public sealed partial class NetworkController
{
    private const int LastRegionToSwitchTo = 10;
    private const float PollSeconds = 0.2f;
    private const float FirstPatience = 3;
    private const float SecondPatience = 4;
    private const float AnswerPatience = 15;

    public delegate void OnConnectedToNetworkHandler();

    public static event OnConnectedToNetworkHandler? OnConnectedToNetwork;

    public delegate void OnConnectToRoomHandler();

    public static event OnConnectToRoomHandler? OnConnectToRoom;

    // a failed connection is then no surprise: the next attempt follows
    private bool isWaitingForLobby;

    private IEnumerator<Wait> JoinRandomRoomOrCreateNewRoom(string joinRoomCode)
    {
        SetPlayMode();
        GameController.Instance.RestartGame();
        IsConnectionLost = IsCreatedNewRoom = false;
        failedRequests = 0;
        yield return Wait.EndOfFrame;

        bool isWithFriends = joinRoomCode.Length > 0;
        if (IsTutorialMatch || (!isWithFriends && !Client.IsConnected))
            UseOfflineMode = true;
        int? friendsRegion = isWithFriends ? GetOtherRegion(joinRoomCode) : null;
        yield return StartRoutine(WaitForLobby(friendsRegion));
        // friends can't meet on this device alone
        if (!IsReadyIn(friendsRegion) || (isWithFriends && Client.IsOffline && !IsTutorialMatch))
        {
            DisconnectFromServer();
            GiveUpMatch(isFault: true);
            yield break;
        }
        // kept only now: a mistyped code must not cut the player off
        if (friendsRegion is { } region)
            OptionController.Instance.ChangePreferedRegion(region);
        OnConnectedToNetwork?.Invoke();
        yield return Wait.EndOfFrame;

        if (isWithFriends)
            AskForFriendsRoom(joinRoomCode);
        else
            AskForRoom();
        OnConnectToRoom?.Invoke();
        yield return StartRoutine(WaitForRoom());
    }

    /// <summary>Where the code's owner is, if that is somewhere else and this client can go there.</summary>
    private static int? GetOtherRegion(string joinRoomCode)
    {
        int region = RoomCode.RegionOf(joinRoomCode);
        return region is Region.Best or > LastRegionToSwitchTo || region == Client.RegionCode || Client.IsOffline
            ? null
            : region;
    }

    private static bool IsReadyIn(int? region) => Client.IsReady && (region is null || Client.RegionCode == region);

    /// <summary>Some patience, then one new attempt with a little more: by then the way is open, or it isn't.</summary>
    private IEnumerator<Wait> WaitForLobby(int? region)
    {
        isWaitingForLobby = true;
        try
        {
            if (region is { } other)
                ConnectAnew(other);
            yield return UntilReady(region, FirstPatience);
            if (IsReadyIn(region))
                yield break;
            ConnectAnew(region ?? PreferedRegion);
            yield return UntilReady(region, SecondPatience);
        }
        finally
        {
            isWaitingForLobby = false;
        }
    }

    private static void ConnectAnew(int region)
    {
        Client.Disconnect();
        Client.Connect(region);
    }

    private static Wait UntilReady(int? region, float patience)
    {
        double end = Time.ExactNow + patience;
        return Wait.Until(() => IsReadyIn(region) || Time.ExactNow >= end, PollSeconds);
    }
}
