namespace Marchwyn.Server.Rooms;

/// <summary>How a room took the messages of a client of another server.</summary>
/// <param name="IsIn">False when the room doesn't know the client.</param>
/// <param name="Refusal">Why the last bad message was refused, if one was.</param>
[GenerateSerializer]
internal readonly record struct Reception([property: Id(0)] bool IsIn, [property: Id(1)] string? Refusal);
