namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;

/// <summary>What a client in the lobby asks for.</summary>
/// <param name="Name">The room that is meant; empty for any that suits.</param>
/// <param name="MayCreate">The room is created when it doesn't exist.</param>
/// <param name="MayJoin">The room is joined when it exists.</param>
/// <param name="Options">What it is created with, or what a random one must have.</param>
/// <param name="Refusal">The answer when nothing comes of it.</param>
internal sealed record RoomRequest(
    string Name,
    bool MayCreate,
    bool MayJoin,
    RoomOptions Options,
    PlayerCard Card,
    ServerMessage Refusal
)
{
    public static RoomRequest ReadCreate(ref MessageReader reader) =>
        new(
            ReadName(ref reader),
            true,
            false,
            RoomOptions.Read(ref reader),
            PlayerCard.Read(ref reader),
            ServerMessage.CreateFailed
        );

    public static RoomRequest ReadJoin(ref MessageReader reader) =>
        new(
            ReadName(ref reader),
            reader.Bool(),
            true,
            RoomOptions.Read(ref reader),
            PlayerCard.Read(ref reader),
            ServerMessage.JoinFailed
        );

    public static RoomRequest ReadRandom(ref MessageReader reader) =>
        new(
            "",
            false,
            true,
            new RoomOptions { MaxPlayers = reader.Byte(), Properties = reader.Properties() },
            PlayerCard.Read(ref reader),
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
