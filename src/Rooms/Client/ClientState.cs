namespace Marchwyn.Rooms.Client;

public enum ClientState
{
    Disconnected,
    Connecting,

    /// <summary>The server answers. A moment later the client is in its lobby; offline, where there is no lobby, it stays so.</summary>
    Connected,
    InLobby,

    /// <summary>A room was asked for.</summary>
    Joining,
    InRoom,
    Leaving,
}
