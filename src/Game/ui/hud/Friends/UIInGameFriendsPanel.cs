/*
 * Keeps one row per remote player in step with the room's player list. Init empties the list and
 * decides whether it is shown; after that, join and leave events both pass the current players to
 * HandleOnUpdatePlayersInRoom, which adds and removes rows by comparison. The active state of
 * FriendsObjects is the switch: while it is off, updates and the start event are ignored.
 */
namespace Marchwyn.UI;

/// <summary>Lists the other players of a friends' room until its round starts.</summary>
public sealed class UIInGameFriendsPanel : Component
{
    /// <summary>
    /// The rows on display, without the local player; a row is added and removed together with its
    /// entry.
    /// </summary>
    private readonly Dictionary<RoomPlayer, UIInGameFriendsItem> playersInRoom = [];

    public SceneObject FriendsObjects { get; set; }
    public Text PlayersInRoomText { get; set; }
    public SceneObject FriendsGrid { get; set; }
    public Template FriendsItemTemplate { get; set; }

    protected override void Enabled()
    {
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        NetworkController.OnUpdatePlayersInRoom += HandleOnUpdatePlayersInRoom;
        NetworkController.OnFriendLeaveRoom += HandleOnUpdatePlayersInRoom;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        Init();
    }

    protected override void Disabled()
    {
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
        NetworkController.OnUpdatePlayersInRoom -= HandleOnUpdatePlayersInRoom;
        NetworkController.OnFriendLeaveRoom -= HandleOnUpdatePlayersInRoom;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
    }

    private void Init()
    {
        foreach (var row in playersInRoom.Values)
            row.Object.Destroy();
        playersInRoom.Clear();
        // Has to be set before the check below, which fills the list only if it is shown.
        FriendsObjects.SetActive(NetworkController.Instance.IsWaitingForFriends && Multiplayer.Client.IsInRoom);
        if (FriendsObjects.IsActive)
            HandleOnUpdatePlayersInRoom(Multiplayer.Client.Room.Players);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        // A respawn countdown belongs to a round that is already running, so it must not rebuild
        // the list.
        if (!afterRespawn)
            Init();
    }

    private void HandleOnUpdatePlayersInRoom(IReadOnlyList<RoomPlayer> players)
    {
        if (!FriendsObjects.IsActive)
            return;
        foreach (var player in players.Where(player => !player.IsLocal && !playersInRoom.ContainsKey(player)))
            AddNewPlayer(player);
        // Copied to an array because RemovePlayer changes the dictionary that is being enumerated.
        foreach (var player in playersInRoom.Keys.Except(players).ToArray())
            RemovePlayer(player);
        // The local player is not counted as a friend, neither here nor in the maximum: 4 players
        // in a room for 8 give 3/7.
        SetPlayerCountText(players.Count - 1);
    }

    private void AddNewPlayer(RoomPlayer player)
    {
        var row = FriendsItemTemplate.Create<UIInGameFriendsItem>(parent: FriendsGrid);
        row.InitFriendItem(player);
        playersInRoom.Add(player, row);
    }

    private void RemovePlayer(RoomPlayer player)
    {
        if (playersInRoom.Remove(player, out var row))
            row.HandleOnPlayerInRoomRemoved(player);
    }

    private void SetPlayerCountText(int friends) =>
        PlayersInRoomText.Value =
            $"{Helpers.GetLocalizedString("InGame.FriendsInRoom")} {friends}/{Multiplayer.Client.Room.MaxPlayers - 1}";

    private void HandleOnFriendsMatchStarted()
    {
        // the late joiner of any match hears this too
        if (!FriendsObjects.IsActive)
            return;
        // Logged while the rows still match the room; once the object is inactive, updates no
        // longer reach them.
        AnalyticsController.Instance.LogEvent("StartedFriendsMatch", new() { ["FriendsCount"] = playersInRoom.Count });
        FriendsObjects.SetActive(false);
    }
}
