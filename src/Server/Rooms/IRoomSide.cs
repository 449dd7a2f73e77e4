namespace Marchwyn.Server.Rooms;

/// <summary>A room as the sessions in it see it: hosted here, or on another server.</summary>
internal interface IRoomSide
{
    /// <summary>Passes on what the client says. The answer is why it was refused, if it was.</summary>
    string? Receive(Session session, ReadOnlySpan<byte> message);

    void Leave(Session session);
}
