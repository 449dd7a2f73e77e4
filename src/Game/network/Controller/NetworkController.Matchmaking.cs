namespace Marchwyn.Network;

public sealed partial class NetworkController
{
    public delegate void OnPrepareToConnectToRoomHandler();

    /// <summary>A match is about to be prepared: whoever keeps something of the last one forgets it.</summary>
    public static event OnPrepareToConnectToRoomHandler? OnPrepareToConnectToRoom;

    public delegate void OnArenaAssetsLoadedHandler();

    public static event OnArenaAssetsLoadedHandler? OnArenaAssetsLoaded;

    public delegate void OnConnectedToNetworkHandler();

    public static event OnConnectedToNetworkHandler? OnConnectedToNetwork;

    public delegate void OnConnectToRoomHandler();

    public static event OnConnectToRoomHandler? OnConnectToRoom;

    /// <summary>The code by which friends find this player's room.</summary>
    public string JoinRoomCode
    {
        get => joinRoomCode;
        set => joinRoomCode = value;
    }

    /// <summary>Starts a match, with a friend's code or against whoever is there.</summary>
    public void StartBattle(string joinRoomCode)
    {
    }

    public void SetMap()
    {
    }

    public void JoinOrCreateRoomAndStartBattle(string joinRoomCode)
    {
    }

    public void StartJoinOrCreateRoomRoutine(string joinRoomCode)
    {
    }

    public IEnumerator<Wait> LoadArenaAssets()
    {
        yield break;
    }

    public void CreateNewRoom(IReadOnlyList<PlayerData> invitedPlayerDatas)
    {
    }

    public IEnumerator<Wait> StartNetworkReconnectAndCreateNewRoom()
    {
        yield break;
    }

    public void CreateTutorialRoom()
    {
    }

    public RoomOptions GetNewRoomOptions(byte maxPlayerCount, bool isVisible) => new() { MaxPlayers = maxPlayerCount, IsVisible = isVisible };

    public PropertyTable GetCustomProperties() => [];

    public int GetMatchMakingTier() => 0;

    public byte GetMaxPlayerCount() => Level.PlayerLevel < Balancing.Instance.MaxPlayerRoomUnlockLevel
        ? Balancing.Instance.TutorialMaxPlayersPerRoomCount
        : Balancing.Instance.MaxPlayersPerRoomCount;

    public int GetMaxPlayerInRoom()
    {
        bool isAlone = useOfflineMode && !TutorialController.Instance.IsInTutorial;
        return Multiplayer.Client.IsInRoom && !isAlone ? Multiplayer.Client.Room.MaxPlayers : GetMaxPlayerCount();
    }

    public string CreateRoomName() => $"Room_{Helpers.GetPublicId()}_{DateTime.UtcNow.Ticks}";
}
