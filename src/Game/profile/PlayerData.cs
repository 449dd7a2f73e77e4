/*
 * Describes one player as friend lists and rooms see him, built from loose values, a room player,
 * a friend report, a backend user or saved JSON. Each way starts from the property defaults, so
 * what a source lacks keeps a usable value. The room and friend-report constructors end in
 * UpdateData, so merely creating such a record also updates the stored friend with that id.
 * GetPlayerDataJson and ParsePlayerData are the two halves of saving and must agree on their keys.
 */
namespace Marchwyn.Profile;

/// <summary>A friend, or another player of the room. Records with the same id are equal.</summary>
public sealed class PlayerData()
{
    /// <summary>
    /// Marks a record that stands for nobody; the friend report tests for it before it trusts a
    /// looked-up friend.
    /// </summary>
    public const string NoPlayer = "-1";

    public PlayerData(
        string playerID,
        string playerName,
        string avatarURL,
        int playerLevel,
        Enums.NationType playerNation,
        PlayerStatus playerStatus
    )
        : this()
    {
        (PlayerID, PlayerName, AvatarUrl) = (playerID, playerName, avatarURL);
        (PlayerLevel, PlayerNation, PlayerStatus) = (playerLevel, playerNation, playerStatus);
    }

    public PlayerData(RoomPlayer player)
        : this()
    {
        (PlayerID, PlayerName, PlayerStatus) = (player.UserId, player.Nickname, PlayerStatus.Online);
        // The defaults set by the property initializers, level 1 and Vikings, serve as fallbacks
        // here.
        PlayerLevel = player.Properties.Get(PlayerPropertyKeys.Level, PlayerLevel);
        PlayerNation = (Enums.NationType)player.Properties.Get(PlayerPropertyKeys.Nation, (int)PlayerNation);
        AvatarUrl = player.Properties.Get<string>(PlayerPropertyKeys.AvatarUrl) ?? "";
        UpdateData();
    }

    /// <summary>From a report on where a friend is.</summary>
    public PlayerData(string socialId, bool isOnline, bool isInRoom, string roomName)
        : this()
    {
        var social = SocialLoginController.Instance.Friends.Find(friend => friend.PlayerID == socialId);
        (PlayerID, PlayerName, AvatarUrl) = (socialId, social?.PlayerName ?? socialId, social?.AvatarUrl ?? "");
        // A known friend's name replaces the social one, but the avatar stays the one from the
        // social network.
        if (FriendsController.Instance.GetFriendById(socialId) is { PlayerID: not NoPlayer } known)
            (PlayerName, PlayerLevel, PlayerNation) = (known.PlayerName, known.PlayerLevel, known.PlayerNation);
        // When offline, isInRoom and roomName are ignored: the status keeps its default, Offline,
        // and the room stays empty.
        if (isOnline)
            (PlayerStatus, RoomName) = isInRoom ? (PlayerStatus.Playing, roomName) : (PlayerStatus.Online, "");
        UpdateData();
    }

    /// <summary>
    /// Text that parses to null counts as an empty object, which yields NoPlayer, the name "Player"
    /// and level 1.
    /// </summary>
    public PlayerData(string json)
        : this(JSONObject.Parse(json) ?? new JSONObject()) { }

    public PlayerData(JSONObject json)
        : this() => ParsePlayerData(json);

    /// <summary>The rooms user id, or the id in a social network.</summary>
    public string PlayerID { get; set; } = NoPlayer;
    public string PlayerName { get; set; } = "";
    public string AvatarUrl { get; set; } = "";
    public string RoomName { get; set; } = "";
    public int PlayerLevel { get; set; } = 1;
    public Enums.NationType PlayerNation { get; set; } = Enums.NationType.Vikings;
    public PlayerStatus PlayerStatus { get; set; }

    /// <summary>The backend's id of the friendship; never saved.</summary>
    public string FriendShipId { get; set; } = "";

    /// <summary>From a user of the backend; null if he lacks a name or an id.</summary>
    public static PlayerData? ParseUserData(JSONObject jsonUser) =>
        (jsonUser.GetText("rooms_id"), jsonUser.GetText("name")) is ({ Length: > 0 } id, { Length: > 0 } name)
            ? new PlayerData { PlayerID = id, PlayerName = name }
            : null;

    public void ParsePlayerData(JSONObject jsonPlayerData)
    {
        PlayerID = jsonPlayerData.GetText("playerId", NoPlayer);
        PlayerName = jsonPlayerData.GetText("name", "Player");
        PlayerLevel = jsonPlayerData.GetInt("level", 1);
        AvatarUrl = jsonPlayerData.GetText("url");
        // The nation is saved as its number, so renumbering the enum would change the nation of
        // saved players.
        PlayerNation = (Enums.NationType)jsonPlayerData.GetInt("nation");
        // Status isn't part of the JSON, so a parsed record counts as offline until something sets
        // it.
        PlayerStatus = PlayerStatus.Offline;
    }

    public JSONObject GetPlayerDataJson() =>
        new()
        {
            ["playerId"] = PlayerID,
            ["name"] = PlayerName,
            ["level"] = PlayerLevel,
            ["url"] = AvatarUrl,
            ["nation"] = (int)PlayerNation,
        };

    /// <summary>Updates the stored friend with this id, if there is one.</summary>
    public void UpdateData() => FriendsController.Instance.UpdateFriend(this);

    public override bool Equals(object? obj) => obj is PlayerData other && other.PlayerID == PlayerID;

    /// <summary>
    /// Built from the same id as Equals, so PlayerID must not change while the record is in a hash
    /// set or is a dictionary key.
    /// </summary>
    public override int GetHashCode() => TextHash.Of(PlayerID);
}
