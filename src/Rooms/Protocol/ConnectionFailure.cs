namespace Marchwyn.Rooms.Protocol;

/// <summary>Why there is no connection. The server sends one of these as the only byte of a refusal or a disconnect.</summary>
public enum ConnectionFailure : byte
{
    Unknown,

    /// <summary>Nobody answered at the address.</summary>
    Unreachable,

    /// <summary>The other side has been silent for too long.</summary>
    TimedOut,
    ServerClosed,
    ServerFull,

    /// <summary>Client and server speak different versions of the protocol, or the server serves another game.</summary>
    WrongVersion,

    /// <summary>The client went on sending what it may not.</summary>
    Misbehaved,
}
