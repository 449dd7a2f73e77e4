namespace Marchwyn.Server.Lobby;

/// <summary>The rooms of one application, game version and region.</summary>
internal interface ILobbyGrain : IGrainWithStringKey
{
    Task Report(RoomReport report);

    /// <summary>
    /// The name of the fullest matching room with a free seat. Null when there is none; empty when another client is
    /// about to create one.
    /// </summary>
    /// <param name="maxPlayers">The required room size; 0 for any.</param>
    /// <param name="expected">The required properties, serialized.</param>
    Task<string?> FindRoom(byte maxPlayers, byte[] expected);

    /// <summary>The room list, or null when the known version is still current.</summary>
    Task<RoomListSnapshot?> GetRoomList(long knownVersion);
}
