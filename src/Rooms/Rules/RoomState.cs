namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// One room: its players, master, properties, objects, level and history, and the rules for relaying messages. It is
/// independent of the transport and not thread-safe; outgoing messages go to its output.
/// </summary>
public sealed partial class RoomState(
    string name,
    RoomOptions options,
    RoomLimits limits,
    IRoomOutput connections,
    TimeProvider time
)
{
    private readonly RoomTime clock = new(time);
    private readonly MessageWriter writer = new();
    private readonly HistorySender output = new(connections);
    private readonly RoomHistory history = new(limits, Math.Min(options.MaxPlayers, limits.Players));
    private readonly MasterRole master = new(time);
    private readonly RateLimiter relays = new(limits.BytesPerSecond, limits.BytesPerSecond, time);
    private readonly JoinRateLimiter joins = new(time);
    private string level = "";
    private byte levelNumber;
    private bool isLevelOfFormerMaster;

    public string Name => name;

    /// <summary>The room's current access, size and properties.</summary>
    public RoomOptions Options => options;

    /// <summary>Increases with every change that the lobby needs: players, access, properties.</summary>
    public int Revision { get; private set; }

    /// <summary>
    /// Handles a player's message. Returns why it was refused; null when it was valid or merely outdated.
    /// </summary>
    public string? Receive(int actor, ReadOnlySpan<byte> message)
    {
        if (Find(actor) is not { } player)
            return null;
        if (message.Length is 0 or > Limits.Message)
            return "its size is wrong";

        var reader = new MessageReader(message);
        var kind = (ClientMessage)reader.Byte();
        if (kind is ClientMessage.Call or ClientMessage.Stream)
        {
            master.RecordActivity(actor);
            player.ActiveAt = time.GetTimestamp();
        }
        bool isStream = kind == ClientMessage.Stream;
        if (PlayerCount > 1 && kind != ClientMessage.LeaveRoom && !MayRelay(player, message.Length, isStream))
            // a later stream makes up for this one
            return isStream ? null : $"{kind}: the room's rate is exceeded";
        string? refusal = kind switch
        {
            ClientMessage.Call => RelayCall(player, ref reader),
            ClientMessage.Stream => RelayStream(player, ref reader),
            ClientMessage.RequestClock => SendClock(player, ref reader),
            ClientMessage.CreateObject => CreateObject(player, ref reader),
            ClientMessage.DestroyObject => DestroyObject(player, ref reader),
            ClientMessage.SetRoomProperties => SetProperties(player, ref reader),
            ClientMessage.SetRoomAccess => SetAccess(player, ref reader),
            ClientMessage.SetPlayer => SetPlayer(player, ref reader),
            ClientMessage.AppointMaster => AppointMaster(player, ref reader),
            ClientMessage.LoadLevel => LoadLevel(player, ref reader),
            ClientMessage.LeaveRoom => LeaveOnRequest(player, ref reader),
            ClientMessage.ConfirmBundle => ConfirmBundle(player, ref reader),
            _ => "it is not valid in a room",
        };
        // who has just lost the master's role may not know it yet; but who is told nothing has left
        bool isForgiven = master.IsFormer(actor) && kind != ClientMessage.LeaveRoom;
        return refusal is null || isForgiven ? null : $"{kind}: {refusal}";
    }

    /// <summary>
    /// Limits what the players send together: each of them receives all of it, and his line may be slow. Half is always
    /// the master's: he answers for everybody, and must not be silenced by those who make him answer. Streams may only use
    /// half of a burst, so that calls, which can't be left out, still get through when somebody streams without end.
    /// </summary>
    private bool MayRelay(RoomSeat sender, int size, bool isStream) =>
        relays.TryTake(
            size,
            sender.SentBytes,
            share: HasMasterAuthority(sender) ? 0.5 : 0.5 / (PlayerCount - 1),
            reserve: isStream ? 0.5 : 0
        );

    private string? SendClock(RoomSeat player, ref MessageReader reader)
    {
        int requestedAt = reader.Int();
        if (!reader.IsComplete)
            return Malformed;
        writer.Start(ServerMessage.Clock);
        writer.Int(requestedAt);
        writer.Int(clock.Now);
        output.Send([player.Actor], writer.Written, isReliable: false);
        return null;
    }

    private string? LoadLevel(RoomSeat player, ref MessageReader reader)
    {
        string requested = reader.Name();
        if (!reader.IsComplete || requested.Length == 0)
            return Malformed;
        // who was first has already loaded it when the owner of the friends' code comes at the same moment
        bool isFirst = levelNumber == 0 && player.Record.UserId == creator;
        if (player.Actor != Master && !isFirst)
            return HasMasterAuthority(player) ? null : "only the master loads a level";

        level = requested;
        levelNumber = NextLevel(levelNumber);
        ClearLevel();
        writer.Start(ServerMessage.LevelChanged);
        writer.Byte(levelNumber);
        writer.Name(level);
        // an order that crossed the first one has another number than its sender thinks
        if (isLevelOfFormerMaster)
            SendToAll();
        else
            SendToOthers(player);
        isLevelOfFormerMaster = player.Actor != Master;
        return null;
    }

    /// <summary>Level numbers run from 1 to 255 and wrap; 0 means no level yet.</summary>
    public static byte NextLevel(byte number) => number == byte.MaxValue ? (byte)1 : (byte)(number + 1);

    private const string Malformed = "it is malformed";
}
