namespace Marchwyn.Server.Lobby;

/// <summary>A lobby's list at one moment, as the message that clients get.</summary>
[GenerateSerializer, Immutable]
internal sealed record RoomListState([property: Id(0)] long Number, [property: Id(1)] byte[] Message);
