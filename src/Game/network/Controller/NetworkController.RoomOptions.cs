namespace Marchwyn.Network;

/// <summary>Room options and matchmaking properties.</summary>
public sealed partial class NetworkController
{
    private const string HostKey = "Host";
    private const string EndlessKey = "EndlessMode";
    private const string TierKey = "MatchMakingTier";
    private const string CooldownKey = "IsLiveMissionCooldownActive";

    /// <summary>The league stage of the master who chose the arena. Several islands share one.</summary>
    internal const string StageKey = "Stage";

    private const string PublicRoomPrefix = "Room_";
    private const int BotLeagueTier = -1;

    /// <summary>The player's friends code. The setter takes only the hash; the region digit is added.</summary>
    public string JoinRoomCode
    {
        get =>
            RoomCode.Create(
                Client.RegionCode == Region.Best ? Multiplayer.Settings.HomeRegion : Client.RegionCode,
                joinRoomCode
            );
        set => joinRoomCode = value;
    }

    public RoomOptions GetNewRoomOptions(byte maxPlayerCount, bool isVisible) =>
        new()
        {
            MaxPlayers = maxPlayerCount,
            IsVisible = isVisible,
            LobbyProperties = [HostKey, GameController.RoomOpenKey, TierKey, EndlessKey, CooldownKey],
        };

    public PropertyTable GetCustomProperties() => new() { [HostKey] = Player.Instance.PlayerName };

    /// <summary>Matchmaking only pairs players of the same tier.</summary>
    public int GetMatchMakingTier() =>
        LeagueDataController.Instance.IsBotLeagueActive
            ? BotLeagueTier
            : CurrentPlayScene switch
            {
                PlayScene.Level_01_VolcanoIsland => 1,
                PlayScene.Level_03_ThunderIsland => 2,
                _ => 0,
            };

    public byte GetMaxPlayerCount() =>
        Level.PlayerLevel < Balancing.Instance.MaxPlayerRoomUnlockLevel
            ? Balancing.Instance.TutorialMaxPlayersPerRoomCount
            : Balancing.Instance.MaxPlayersPerRoomCount;

    public int GetMaxPlayerInRoom()
    {
        bool isAlone = useOfflineMode && !TutorialController.Instance.IsInTutorial;
        return Client.IsInRoom && !isAlone ? Client.Room.MaxPlayers : GetMaxPlayerCount();
    }

    public string CreateRoomName() => $"{PublicRoomPrefix}{Client.LocalPlayer.UserId}_{DeviceClock.UtcNow.Ticks}";

    /// <summary>
    /// Also for a stranger whom matchmaking has sent there, unlike <see cref="IsMatchAgainstFriends"/>.
    /// </summary>
    internal static bool IsInFriendsRoom =>
        Client is { IsInRoom: true, IsOffline: false } && !IsPublicRoom(Client.Room.Name);

    private static bool IsPublicRoom(string name) => name.StartsWith(PublicRoomPrefix, StringComparison.Ordinal);

    private RoomOptions GetMatchOptions(byte maxPlayerCount, bool isVisible)
    {
        var options = GetNewRoomOptions(maxPlayerCount, isVisible);
        options.Properties = GetCustomProperties();
        options.Properties.Merge(GetMatchProperties());
        options.Properties[StageKey] = LeagueDataController.Instance.GetClampedPlayerStage();
        return options;
    }

    /// <summary>The properties that matchmaking compares. Rooms are not joined during a live mission.</summary>
    private PropertyTable GetMatchProperties() =>
        new()
        {
            [TierKey] = GetMatchMakingTier(),
            [EndlessKey] = Balancing.Instance.IsEndless,
            [CooldownKey] = true,
        };
}
