namespace Marchwyn.Server.Rooms;

/// <summary>A room's result for a batch of messages from a client of another server.</summary>
/// <param name="IsInRoom">False when the room doesn't know the client.</param>
/// <param name="Refusal">The reason for the last refused message, if any.</param>
[GenerateSerializer]
internal readonly record struct ReceiveResult([property: Id(0)] bool IsInRoom, [property: Id(1)] string? Refusal);
