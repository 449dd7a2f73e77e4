namespace Marchwyn.Services;

/// <summary>The player's friends.</summary>
public sealed class FriendsController : Component
{
    public static FriendsController Instance { get; private set; }

    /// <summary>The listed friend, or else a record without an id.</summary>
    public PlayerData GetFriendById(string playerID) => new();

    public void AddFriend(PlayerData friend) { }

    public void SearchFriends(bool forceUpdate) { }

    public void UpdateFriend(PlayerData playerData) { }

    public void ReceivedSearchResult(JSONObject json) { }

    public void ReceivedUpdateFriendList(JSONObject json) { }

    protected override void Created() => Instance = this;
}
