namespace Marchwyn.Network;

/// <summary>Connects players: the way to the service, into a room, through a match and out again.</summary>
public sealed partial class NetworkController : Component
{
    private readonly List<int> allocatedViewIds = [];
    private bool useOfflineMode;
    private bool wasStarted;
    private string joinRoomCode = "";
    private string roomName = "";
    private bool isJoinNewRoom;
    private bool isStillJoinOrCreateRoom;
    private bool isTryToReconnect;
    private bool canChangeMasterClient;

    public static NetworkController Instance { get; private set; }

    // switches for development
    public bool IsMatchMakingEnabled { get; set; } = true;
    public bool IsAutoLeaveJoinEnabled { get; set; }
    public bool IsPrivateRoom { get; set; }
    public bool DebugOfflineMode { get; set; }
    public string OverrideJoinThisRoom { get; set; } = "";

    public bool IsCreatedNewRoom { get; set; }

    /// <summary>The player leaves by choice.</summary>
    public bool IsActiveLeaveRoom { get; set; }
    public bool IsConnectionLost { get; set; }

    /// <summary>A slow master may pass its role on.</summary>
    public bool UseMasterClientExchange { get; set; } = true;

    /// <summary>The room was asked for by a friend's code.</summary>
    public bool IsJoinByRoomCode { get; set; }
    public bool IsMatchAgainstFriends { get; set; }

    /// <summary>The arena of this match, or of the next.</summary>
    public PlayScene CurrentPlayScene { get; set; }

    public bool ShowConnectionIndicators { get; set; } = true;
    public int HighPingValue { get; set; } = 200;
    public int LowFpsValue { get; set; } = 20;

    /// <summary>Seconds of a frame, smoothed.</summary>
    public float FpsDeltaTime { get; set; }
    public float Fps => 1 / FpsDeltaTime;

    /// <summary>The room that was joined last; empty after a match was cancelled.</summary>
    public string RoomName => roomName;

    public bool IsConnectionLatencyHigh => !useOfflineMode && Multiplayer.Client.Statistics.RoundTripMilliseconds >= HighPingValue;

    public bool IsLowFps() => Fps <= LowFpsValue;

    protected override void Enabled() => Instance = this;
}
