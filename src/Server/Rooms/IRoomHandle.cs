namespace Marchwyn.Server.Rooms;

/// <summary>A session's view of its room, which may be on this server or on another.</summary>
internal interface IRoomHandle
{
    /// <summary>Passes on a client's message. Returns the reason if it is refused, else null.</summary>
    string? Receive(Session session, ReadOnlySpan<byte> message);

    void Leave(Session session);
}
