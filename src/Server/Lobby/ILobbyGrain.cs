namespace Marchwyn.Server.Lobby;

/// <summary>The rooms that players of one game, version and region can find.</summary>
internal interface ILobbyGrain : IGrainWithStringKey
{
    Task Report(RoomReport report);

    /// <summary>The fullest room that suits and has a place. None when there is none; an empty name when somebody else is opening one.</summary>
    /// <param name="maxPlayers">The size that the room must have; 0 for any.</param>
    /// <param name="expected">Properties that must be equal, written as in a message.</param>
    Task<string?> Find(byte maxPlayers, byte[] expected);

    /// <summary>The list for the clients, or none when it is still the known one.</summary>
    Task<RoomListState?> List(long known);
}
