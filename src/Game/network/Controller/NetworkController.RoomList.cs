namespace Marchwyn.Network;

/// <summary>The rooms of the lobby. It lists only visible ones.</summary>
public sealed partial class NetworkController
{
    private const float RoomListSeconds = 5;

    /// <summary>Nobody else can find or join the current room any more.</summary>
    public void CloseRoom() => Client.SetRoomAccess(isOpen: false, isVisible: false);

    [PublicAPI]
    public bool CanEnterRoom(RoomListing room) => room.IsOpen && room.PlayerCount < room.MaxPlayers;

    [PublicAPI]
    public RoomListing? GetRoomInfoByName(string name) => Client.RoomList.FirstOrDefault(room => room.Name == name);

    /// <summary>Logs the rooms of one region after the other, then returns to the player's.</summary>
    [PublicAPI]
    public IEnumerator<Wait> DebugPrintRooms()
    {
        foreach (var region in Multiplayer.Settings.Regions.Where(static region => region.Code <= LastRegionToSwitchTo))
        {
            yield return StartRoutine(WaitForLobby(region.Code));
            if (!IsReadyIn(region.Code))
                continue;
            Client.RequestRoomList();
            yield return Wait.Seconds(RoomListSeconds);
            DebugController.Log($"{region.Name}: {Client.RoomList.Count} rooms");
            foreach (var room in Client.RoomList)
                DebugController.Log($"{room.Name} {room.PlayerCount}/{room.MaxPlayers}");
        }
        ReconnectTo(PreferedRegion);
    }
}
