namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;

/// <summary>A client's request to create or join a room.</summary>
/// <param name="Name">The room's name; empty for a random join.</param>
/// <param name="MayCreate">The room is created when it doesn't exist.</param>
/// <param name="MayJoin">The room is joined when it exists.</param>
/// <param name="Options">The options of a new room, or the filter of a random join.</param>
/// <param name="FailureMessage">The kind of message that reports a failure.</param>
internal sealed record RoomRequest(
    string Name,
    bool MayCreate,
    bool MayJoin,
    RoomOptions Options,
    PlayerInfo Player,
    ServerMessage FailureMessage
)
{
    /// <summary>The name is the friends' code of the client's own account.</summary>
    public bool OwnsCode { get; init; }

    public static RoomRequest ReadCreate(ref MessageReader reader) =>
        new(
            ReadName(ref reader),
            true,
            false,
            RoomOptions.Read(ref reader),
            PlayerInfo.Read(ref reader),
            ServerMessage.CreateFailed
        );

    public static RoomRequest ReadJoin(ref MessageReader reader) =>
        new(
            ReadName(ref reader),
            reader.Bool(),
            true,
            RoomOptions.Read(ref reader),
            PlayerInfo.Read(ref reader),
            ServerMessage.JoinFailed
        );

    public static RoomRequest ReadRandom(ref MessageReader reader) =>
        new(
            "",
            false,
            true,
            new RoomOptions { MaxPlayers = reader.Byte(), Properties = reader.Properties() },
            PlayerInfo.Read(ref reader),
            ServerMessage.RandomJoinFailed
        );

    private static string ReadName(ref MessageReader reader)
    {
        string name = reader.Name();
        if (name.Length == 0)
            reader.Fail();
        return name;
    }
}
