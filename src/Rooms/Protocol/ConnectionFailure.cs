namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// Why a connection failed or ended. The server sends it as the only byte of a rejection or a disconnect.
/// </summary>
public enum ConnectionFailure : byte
{
    Unknown,

    /// <summary>No server answered at the address.</summary>
    Unreachable,

    /// <summary>The other side has been silent for too long.</summary>
    TimedOut,
    ServerClosed,
    ServerFull,

    /// <summary>Client and server use different protocol versions, or the server is for another game.</summary>
    WrongVersion,

    /// <summary>The client sent too many invalid messages, or an invalid signature.</summary>
    Misbehaved,
}
