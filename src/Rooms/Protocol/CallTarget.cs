namespace Marchwyn.Rooms.Protocol;

/// <summary>Whom a remote call reaches.</summary>
public enum CallTarget : byte
{
    /// <summary>Everybody; the sender's own handler runs inside the send.</summary>
    All,

    /// <summary>Everybody, the sender too, when the server relays it: one order for all.</summary>
    AllThroughServer,
    Others,
    Master,

    /// <summary>One player, named beside it.</summary>
    Player,
}
