namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// One room: its players, master, properties, objects, level and what late joiners get, and the rules by which messages pass
/// through it. It knows no transport and runs on one thread at a time; messages leave it through its output.
/// </summary>
public sealed partial class RoomState(
    string name,
    RoomOptions options,
    RoomLimits limits,
    IRoomOutput output,
    TimeProvider time
)
{
    private readonly RoomTime clock = new(time);
    private readonly MessageWriter writer = new();
    private readonly RoomHistory history = new(limits, Math.Min(options.MaxPlayers, limits.Players));
    private readonly MasterRole master = new(time);
    private readonly JoinRateLimiter joins = new(time);
    private string level = "";
    private byte levelNumber;

    public string Name => name;

    /// <summary>The room's access, size and properties as they are now.</summary>
    public RoomOptions Options => options;

    /// <summary>Changes whenever the lobby should hear of this room again: players, access, properties.</summary>
    public int Revision { get; private set; }

    public RoomListing Listing =>
        new(
            name,
            players.Count,
            options.MaxPlayers,
            options.IsOpen,
            new PropertyTable(options.Properties.Where(property => options.LobbyProperties.Contains(property.Key)))
        );

    /// <summary>Handles a message of one of the players. The answer is why it was refused, or none: then it was good, or only late.</summary>
    public string? Receive(int actor, ReadOnlySpan<byte> message)
    {
        if (Find(actor) is not { } player)
            return null;
        if (message.Length is 0 or > Limits.Message)
            return "its size is wrong";

        var reader = new MessageReader(message);
        var kind = (ClientMessage)reader.Byte();
        if (kind is ClientMessage.Call or ClientMessage.Stream)
            master.RecordActivity(actor);
        string? refusal = kind switch
        {
            ClientMessage.Call => RelayCall(player, ref reader),
            ClientMessage.Stream => RelayStream(player, ref reader),
            ClientMessage.AskClock => AnswerClock(player, ref reader),
            ClientMessage.CreateObject => CreateObject(player, ref reader),
            ClientMessage.DestroyObject => DestroyObject(player, ref reader),
            ClientMessage.SetRoomProperties => SetProperties(player, ref reader),
            ClientMessage.SetRoomAccess => SetAccess(player, ref reader),
            ClientMessage.SetPlayer => SetPlayer(player, ref reader),
            ClientMessage.AppointMaster => AppointMaster(player, ref reader),
            ClientMessage.LoadLevel => LoadLevel(player, ref reader),
            ClientMessage.LeaveRoom => LeaveOnRequest(player, ref reader),
            _ => "nobody says that in a room",
        };
        return refusal is null ? null : $"{kind}: {refusal}";
    }

    private string? AnswerClock(RoomSeat player, ref MessageReader reader)
    {
        int asked = reader.Int();
        if (!reader.IsComplete)
            return Unreadable;
        writer.Start(ServerMessage.Clock);
        writer.Int(asked);
        writer.Int(clock.Now);
        output.Send([player.Actor], writer.Written, isReliable: false);
        return null;
    }

    private string? LoadLevel(RoomSeat player, ref MessageReader reader)
    {
        string wanted = reader.Name();
        if (!reader.IsComplete || wanted.Length == 0)
            return Unreadable;
        if (player.Actor != Master)
            return SpeaksAsMaster(player) ? null : "only the master orders a level";

        level = wanted;
        levelNumber = NextLevel(levelNumber);
        ForgetLevel();
        writer.Start(ServerMessage.LevelChanged);
        writer.Byte(levelNumber);
        writer.Name(level);
        SendToOthers(player);
        return null;
    }

    /// <summary>Levels are counted from 1 to 255 and around; 0 means that there was none yet.</summary>
    public static byte NextLevel(byte number) => number == byte.MaxValue ? (byte)1 : (byte)(number + 1);

    private const string Unreadable = "it cannot be read";
}
