namespace Marchwyn.Server.Lobby;

/// <summary>The rooms of one application, game version and region.</summary>
internal interface ILobbyGrain : IGrainWithStringKey
{
    Task Report(RoomReport report);

    /// <summary>
    /// Books a seat in the fullest matching room and returns its name. Null when there is none; empty when another
    /// client is about to create one.
    /// </summary>
    /// <param name="maxPlayers">The required room size; 0 for any.</param>
    /// <param name="expected">The required properties, serialized.</param>
    /// <param name="refused">The rooms that have already refused the client.</param>
    Task<string?> FindRoom(byte maxPlayers, byte[] expected, string[] refused);

    /// <summary>The visible rooms, serialized as the message that clients get.</summary>
    Task<byte[]> GetRoomList();

    /// <summary>
    /// Gives back a booked seat that the client didn't get. A room that was shut is not offered for a while.
    /// </summary>
    Task ReleaseSeat(string room, bool wasShut);
}
