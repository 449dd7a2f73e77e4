namespace Marchwyn.Rooms.Protocol;

/// <summary>The kinds of recipients of a remote call.</summary>
public enum CallTarget : byte
{
    /// <summary>All players; the sender's own handler runs inside the send.</summary>
    All,

    /// <summary>All players, including the sender, when the server relays it; everybody sees the same order.</summary>
    AllThroughServer,
    Others,
    Master,

    /// <summary>The player given by <see cref="CallRoute.Actor"/>.</summary>
    Player,
}
