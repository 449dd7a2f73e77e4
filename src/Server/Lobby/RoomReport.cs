namespace Marchwyn.Server.Lobby;

/// <summary>A room's state, as reported to its lobby.</summary>
/// <param name="PlayerCount">0 when the room has ended.</param>
/// <param name="Options">The room's options, serialized.</param>
/// <param name="Timestamp">UTC ticks of this state; reports can arrive out of order.</param>
[GenerateSerializer, Immutable]
internal sealed record RoomReport(
    [property: Id(0)] string Name,
    [property: Id(1)] int PlayerCount,
    [property: Id(2)] byte[] Options,
    [property: Id(3)] long Timestamp
);
