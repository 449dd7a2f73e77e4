namespace Marchwyn.Rooms.Client;

public enum ClientState
{
    Disconnected,
    Connecting,

    /// <summary>Followed by <see cref="InLobby"/>, except offline, where there is no lobby.</summary>
    Connected,
    InLobby,

    /// <summary>A request to create or join a room is pending.</summary>
    Joining,
    InRoom,
    Leaving,
}
