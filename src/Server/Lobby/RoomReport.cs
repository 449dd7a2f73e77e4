namespace Marchwyn.Server.Lobby;

/// <summary>What a lobby hears of a room.</summary>
/// <param name="PlayerCount">0 when the room is over.</param>
/// <param name="Options">The room's options, written as in a message.</param>
/// <param name="Stamp">When it was like this: reports may overtake each other.</param>
[GenerateSerializer, Immutable]
internal sealed record RoomReport(
    [property: Id(0)] string Name,
    [property: Id(1)] int PlayerCount,
    [property: Id(2)] byte[] Options,
    [property: Id(3)] long Stamp
);
