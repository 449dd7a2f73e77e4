namespace Marchwyn.Network;

/// <summary>Player properties, joins and leaves, and the controller's remote calls.</summary>
public sealed partial class NetworkController
{
    private const int JoinedEmoji = 6;
    private const int LeftEmoji = 7;
    internal const int EmojiCount = 8;

    public delegate void OnUpdatePlayersInRoomHandler(IReadOnlyList<RoomPlayer> players);

    public static event OnUpdatePlayersInRoomHandler? OnUpdatePlayersInRoom;

    public delegate void OnFriendLeaveRoomHandler(IReadOnlyList<RoomPlayer> players);

    public static event OnFriendLeaveRoomHandler? OnFriendLeaveRoom;

    public delegate void OnSendEmojiHandler(RoomPlayer player, int emojiId);

    public static event OnSendEmojiHandler? OnSendEmoji;

    public delegate void OnMatchStatedHandler();

    [PublicAPI]
    public static event OnMatchStatedHandler? OnMatchStated;

    /// <summary>Publishes the local player's levels to the room.</summary>
    public void SetPlayerPropertiesOnRoomJoined()
    {
        if (!Client.IsInRoom)
        {
            AbortMatchEntry(showError: true);
            return;
        }
        roomName = Client.Room.Name;
        PublishLevels();
    }

    public void UpdatePlayersInRoom(bool sendDelegate)
    {
        if (sendDelegate)
            OnUpdatePlayersInRoom?.Invoke(Client.Room.Players);
        if (Client is { IsInRoom: true, IsMaster: true })
            SendCurrentPlaytimes();
    }

    public void SendCurrentPlaytimes()
    {
        var time = TimeController.Instance;
        view.Call(
            nameof(OnCurrentPlaytimesReceived),
            CallTarget.Others,
            time.AccumulatedPlaytimeHumans,
            time.AccumulatedPlayTimeBots,
            time.Playtime
        );
    }

    [RemoteCall(From = Sender.Master)]
    public void OnCurrentPlaytimesReceived(float accPlaytimeHumans, float accPlaytimeBots, float playtime) =>
        TimeController.Instance.UpdateCurrentPlaytimes(accPlaytimeHumans, accPlaytimeBots, playtime);

    /// <summary>Starts the play time on all clients; sent by the master.</summary>
    public void SendGameStartedRpc() => view.Call(nameof(GameStarted), CallTarget.All);

    [RemoteCall(From = Sender.Master)]
    public void GameStarted()
    {
        isSetUpPending = false;
        TimeController.Instance.IsGameRunning = true;
        OnMatchStated?.Invoke();
    }

    public IEnumerator<Wait> SendEmoji(RoomPlayer player, int id)
    {
        OnSendEmoji?.Invoke(player, id);
        yield return Wait.NextFrame;
    }

    [PublicAPI]
    public void TriggerRandomEmoji() =>
        StartRoutine(SendEmoji(Client.LocalPlayer, RandomNumbers.Shared.Range(0, EmojiCount)));

    private void HandlePlayerJoined(RoomPlayer player)
    {
        UpdatePlayersInRoom(true);
        StartRoutine(SendEmoji(player, JoinedEmoji));
    }

    private void HandlePlayerLeft(RoomPlayer player)
    {
        if (IsWaitingForFriends)
            OnFriendLeaveRoom?.Invoke(Client.Room.Players);
        StartRoutine(SendEmoji(player, LeftEmoji));
        if (Client is { IsInRoom: true, IsMaster: true })
            UpdatePlayersInRoom(true);
    }

    private void HandleOnNationLevelUp(int level)
    {
        UpdatePlayerPropertiesOutsideRoom();
        if (Client.IsInRoom)
            PublishLevels();
    }

    private static void PublishLevels() =>
        Client.SetPlayerProperties(
            new PropertyTable
            {
                [PlayerPropertyKeys.NationLevel] = Level.PlayerLevel,
                [PlayerPropertyKeys.PrestigeLevel] = Level.PrestigeLevel,
            }
        );

    private void HandleOnFriendsLoaded() => UpdatePlayerPropertiesOutsideRoom();

    private void UpdatePlayerPropertiesOutsideRoom()
    {
        if (!Client.IsInRoom)
            UpdatePlayerProperties();
    }

    private void UpdatePlayerProperties()
    {
        Client.SetNickname(Player.Instance.PlayerName);
        var login = SocialLoginController.Instance;
        // null takes back what was published before a logout
        Client.SetPlayerProperties(
            new PropertyTable
            {
                [PlayerPropertyKeys.Level] = Level.PlayerLevel,
                [PlayerPropertyKeys.Portrait] = PlayerPortraits.Own,
                [PlayerPropertyKeys.SocialId] = login.User?.Id,
                [PlayerPropertyKeys.AvatarUrl] = login.User is null ? null : login.OwnPictureUrl,
            }
        );
    }

    private void HandleOnPlayerRegistered(string userIdFromServer) => DeriveJoinRoomCode();

    /// <summary>
    /// Derives the code from the backend id or, before registration, from the rooms user id, so that it is unique.
    /// </summary>
    private void DeriveJoinRoomCode()
    {
        string userId = GameState.Instance.UserIdFromServer;
        joinRoomCode = FriendsCode.HashOf(userId == GameState.Unregistered ? Client.LocalPlayer.UserId : userId);
    }
}
