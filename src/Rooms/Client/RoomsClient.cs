namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// The game's way into the rooms service. It does nothing by itself: <see cref="Poll"/>, called between frames on the main
/// thread, delivers what has arrived and raises the events. A send that makes no sense now is dropped with a log line.
/// </summary>
public sealed partial class RoomsClient : ILinkListener, IDisposable
{
    private readonly RoomsSettings settings;
    private readonly INetworkObjects objects;
    private readonly TimeProvider offlineTime;
    private readonly Action<string> log;
    private readonly MessageWriter writer = new();
    private readonly Queue<Action> pending = [];

    /// <param name="offlineTime">What the clock goes by offline: a headless game that runs fast brings its own.</param>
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
        batch = new StreamBatch(full => Send(full, isReliable: false));
        LocalPlayer = new RoomPlayer(0, UserSecret.PublicId(settings.Secret), "") { IsLocal = true };
        Room = Room.None(LocalPlayer);
    }

    public ClientState State { get; private set; }

    public bool IsConnected => State > ClientState.Connecting;

    /// <summary>A room can be asked for.</summary>
    public bool IsReady => State is ClientState.Connected or ClientState.InLobby;

    public bool IsInRoom => State == ClientState.InRoom;

    /// <summary>The same object in all rooms; its number is that of the last one.</summary>
    public RoomPlayer LocalPlayer { get; }

    /// <summary>The current room, or the last one as this client left it.</summary>
    public Room Room { get; private set; }

    public bool IsMaster => Room.IsLocalMaster;

    public NetworkStatistics Statistics => link?.Statistics ?? noStatistics;

    public void Poll()
    {
        while (pending.TryDequeue(out var action))
            action();
        FinishSearch();
        DeliverWaiting();
        link?.Poll();
        if (!IsInRoom)
            return;
        KeepClock();
        SendStreams();
    }

    /// <summary>Sends the queued messages at once: before the app sleeps or ends.</summary>
    public void Flush() => link?.Flush();

    public void Dispose() => CloseLink();

    private void Send(MessageWriter message, bool isReliable = true) => link?.Send(message.Written, isReliable);

    /// <summary>For what makes sense in a room only.</summary>
    private bool CanSend(string what, string name = "")
    {
        if (!IsInRoom)
            log($"{what} {name} is dropped: the client is in no room");
        return IsInRoom;
    }

    /// <summary>Runs the game's code; its mistakes must not cost the messages that follow.</summary>
    private void Guard<T>(T state, Action<T> action)
    {
        try
        {
            action(state);
        }
        catch (Exception error)
        {
            log($"a handler of a network event failed: {error}");
        }
    }
}
