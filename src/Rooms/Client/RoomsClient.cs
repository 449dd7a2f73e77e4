namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;

/// <summary>
/// The client of the rooms service. It is driven by <see cref="Poll"/>, which is called between frames on the main
/// thread, delivers received messages and raises the events. A send in the wrong state is logged and dropped.
/// </summary>
public sealed partial class RoomsClient : IConnectionListener, IDisposable
{
    private readonly RoomsSettings settings;
    private readonly INetworkObjects objects;
    private readonly TimeProvider offlineTime;
    private readonly Action<string> log;
    private readonly MessageWriter writer = new();
    private readonly Queue<Action> pending = [];

    /// <param name="offlineTime">
    /// The time source of offline rooms; a headless game that runs faster than real time passes its own.
    /// </param>
    public RoomsClient(
        RoomsSettings settings,
        INetworkObjects objects,
        Action<string>? log = null,
        TimeProvider? offlineTime = null
    )
    {
        this.settings = settings;
        this.objects = objects;
        this.log = log ?? (_ => { });
        this.offlineTime = offlineTime ?? TimeProvider.System;
        answers = new RateLimiter(perSecond: 50, burst: 100, this.offlineTime);
        batch = new StreamBatch(full => Send(full, isReliable: false));
        LocalPlayer = new RoomPlayer(0, UserSecret.PublicId(settings.Secret), "") { IsLocal = true };
        Room = Room.None(LocalPlayer);
    }

    public ClientState State { get; private set; }

    public bool IsConnected => State > ClientState.Connecting;

    /// <summary>A room can be created or joined.</summary>
    public bool IsReady => State is ClientState.Connected or ClientState.InLobby;

    public bool IsInRoom => State == ClientState.InRoom;

    /// <summary>The same instance in all rooms; its actor number is that of the latest room.</summary>
    public RoomPlayer LocalPlayer { get; }

    /// <summary>The current room, or the last one as this client left it.</summary>
    public Room Room { get; private set; }

    public bool IsMaster => Room.IsLocalMaster;

    public NetworkStatistics Statistics => connection?.Statistics ?? emptyStatistics;

    public void Poll()
    {
        while (pending.TryDequeue(out var action))
            action();
        FinishRegionSearch();
        DeliverDeferred();
        connection?.Poll();
        if (!IsInRoom)
            return;
        SyncClock();
        SendStreams();
        ReplaceSilentMaster();
    }

    /// <summary>Sends the queued messages at once: before the app sleeps or ends.</summary>
    public void Flush() => connection?.Flush();

    public void Dispose() => CloseConnection();

    private void Send(MessageWriter message, bool isReliable = true) => connection?.Send(message.Written, isReliable);

    /// <summary>Checks that the client is in a room, and logs the dropped message otherwise.</summary>
    private bool CanSend(string what, string name = "")
    {
        if (!IsInRoom)
            log($"{what} {name} is dropped: the client is in no room");
        return IsInRoom;
    }

    /// <summary>Runs game code and logs its exceptions, so that the following messages are still delivered.</summary>
    private void InvokeSafely<T>(T state, Action<T> action)
    {
        try
        {
            action(state);
        }
        catch (Exception exception)
        {
            log($"a handler of a network event failed: {exception}");
        }
    }
}
