namespace Marchwyn.Server.Lobby;

/// <summary>One version of a lobby's room list, serialized as the message that clients get.</summary>
[GenerateSerializer, Immutable]
internal sealed record RoomListSnapshot([property: Id(0)] long Version, [property: Id(1)] byte[] Message);
