namespace Marchwyn.Services;

/// <summary>The player's friends, merged from the login provider, the backend and the rooms.</summary>
public sealed class FriendsController : Component
{
    // the backend's states of a friendship
    private const int RequestedState = -1;
    private const int PendingState = 0;
    private const int AcceptedState = 1;

    /// <summary>Of one reply; twice a server's usual limit, for those who have asked and those who are asked.</summary>
    private const int MaxFriendships = 400;

    /// <summary>Raised with the friend's code, also when only a request was sent.</summary>
    [PublicAPI]
    public static event Action<string>? OnAddedFriend;

    private readonly List<PlayerData> friends = [];
    private readonly List<PlayerData> pending = [];
    private readonly List<PlayerData> requested = [];
    private readonly List<PlayerData> search = [];

    public static FriendsController Instance { get; private set; }

    /// <summary>Each backend has its own players, and so its own list.</summary>
    public static string Key => BackendAddress.GetKey("Friends");

    /// <summary>Those who have asked the player and wait for his answer.</summary>
    [PublicAPI]
    public IReadOnlyList<PlayerData> Pending => pending;

    /// <summary>Those whom the player has asked.</summary>
    [PublicAPI]
    public IReadOnlyList<PlayerData> Requested => requested;

    public IReadOnlyList<PlayerData> Search => search;

    private static ServerCommunicationController Backend => ServerCommunicationController.Instance;

    [PublicAPI]
    public List<PlayerData> GetFriends() => friends;

    /// <summary>The listed friend, or else a record without an id.</summary>
    public PlayerData GetFriendById(string playerID) => Find(playerID) ?? new PlayerData();

    /// <summary>The player counts as his own friend, under each of his ids.</summary>
    [PublicAPI]
    public bool IsFriend(string code) =>
        (SocialLoginController.Instance.IsLoggedInSocial && code == SocialLoginController.Instance.SocialId)
        || code == Multiplayer.Client.LocalPlayer.UserId
        || code == Helpers.GetUniqueID()
        || Find(code) is not null;

    /// <summary>A friend who is already listed keeps his place and his name.</summary>
    public void AddFriend(PlayerData friend)
    {
        if (friends.Contains(friend))
            UpdateFriend(friend);
        else
            friends.Add(friend);
    }

    /// <param name="send">Asks the backend for the friendship instead of listing the friend.</param>
    public void AddFriendByCode(string playerName, string code, bool send, string avatarUrl)
    {
        if (send)
            SendAddFriendRequest(playerName);
        else
            AddFriend(
                new PlayerData
                {
                    PlayerID = code,
                    PlayerName = playerName,
                    AvatarUrl = avatarUrl,
                }
            );
        SafeCall.Raise(this, OnAddedFriend, code);
    }

    /// <summary>Refreshes a listed friend; a stranger is ignored.</summary>
    public void UpdateFriend(PlayerData playerData)
    {
        if (Find(playerData.PlayerID) is not { } friend)
            return;
        friend.PlayerLevel = playerData.PlayerLevel;
        friend.PlayerNation = playerData.PlayerNation;
        friend.PlayerStatus = playerData.PlayerStatus;
        if (playerData.AvatarUrl.Length > 0)
            friend.AvatarUrl = playerData.AvatarUrl;
        if (playerData.FriendShipId.Length > 0)
            friend.FriendShipId = playerData.FriendShipId;
    }

    [PublicAPI]
    public void SearchFriend(string friendName) => Backend.GetUser(friendName);

    /// <summary>Has no effect: the rooms report a friend when he is met.</summary>
    public void SearchFriends(bool forceUpdate) { }

    public void SendAddFriendRequest(string friendId) => Backend.AddFriend(friendId);

    public void SendAcceptFriend(string friendShipId) => Backend.AcceptFriend(friendShipId);

    [PublicAPI]
    public void SendRejectFriend(string friendShipId) => Backend.DeleteFriend(friendShipId);

    public void SendDeleteFriend(string friendShipId)
    {
        // friends from other sources have an empty id
        if (friendShipId.Length == 0)
            return;
        Backend.DeleteFriend(friendShipId);
        if (friends.Find(friend => friend.FriendShipId == friendShipId) is not { } deleted)
            return;
        friends.Remove(deleted);
        SaveController.RequestSave();
    }

    [PublicAPI]
    public void AcceptFriend(string playerName)
    {
        if (FindPending(playerName) is { } asker)
            SendAcceptFriend(asker.FriendShipId);
    }

    [PublicAPI]
    public void RejectFriend(string playerName)
    {
        if (FindPending(playerName) is { } asker)
            SendDeleteFriend(asker.FriendShipId);
    }

    public void ReceivedSearchResult(JSONObject json)
    {
        search.Clear();
        if (json["users"] is { IsArray: true } users)
            search.AddRange(users.Select(PlayerData.ParseUserData).OfType<PlayerData>());
    }

    /// <summary>Replaces the open requests. Friends are only added, never removed.</summary>
    public void ReceivedUpdateFriendList(JSONObject json)
    {
        if (json["friendships"] is not { IsArray: true } friendships)
            return;
        requested.Clear();
        pending.Clear();
        foreach (var friendship in friendships.Take(MaxFriendships))
            ApplyFriendship(friendship);
        SaveController.RequestSave();
    }

    public void HandleOnUpdatePlayersInRoom(IReadOnlyList<RoomPlayer> players)
    {
        foreach (var player in players)
            UpdateFriend(new PlayerData(player));
    }

    /// <summary>Merges the saved list into the current one.</summary>
    public void LoadValues()
    {
        if (JSONObject.Parse(Preferences.GetText(Key)) is not { IsArray: true } records)
            return;
        foreach (var record in records)
            AddFriend(new PlayerData(record));
    }

    public void SaveValues() =>
        Preferences.SetRecord(Key, JSONObject.CreateArray(friends.Select(static friend => friend.GetPlayerDataJson())));

    protected override void Created() => Instance = this;

    protected override void Enabled() => NetworkController.OnUpdatePlayersInRoom += HandleOnUpdatePlayersInRoom;

    protected override void Disabled() => NetworkController.OnUpdatePlayersInRoom -= HandleOnUpdatePlayersInRoom;

    private PlayerData? Find(string playerID) => friends.Find(friend => friend.PlayerID == playerID);

    private PlayerData? FindPending(string playerName) => pending.Find(asker => asker.PlayerName == playerName);

    private void ApplyFriendship(JSONObject friendship)
    {
        if (friendship["user"] is not { IsObject: true } user || PlayerData.ParseUserData(user) is not { } player)
            return;
        player.FriendShipId = friendship.GetText("id");
        switch (friendship.GetInt("state", AcceptedState))
        {
            case RequestedState when !requested.Contains(player):
                requested.Add(player);
                break;
            case PendingState when !pending.Contains(player):
                pending.Add(player);
                break;
            case AcceptedState:
                AddFriend(player);
                break;
        }
    }
}
