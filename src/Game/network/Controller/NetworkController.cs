namespace Marchwyn.Network;

/// <summary>Manages the connection, matchmaking, room entry and leaving a match.</summary>
public sealed partial class NetworkController : Component
{
    private const float FrameSmoothing = 0.1f;

    private NetworkView view;
    private bool useOfflineMode;
    private bool wasStarted;
    private string joinRoomCode = "";
    private string roomName = "";

    // set from the play button until the room is joined
    private bool isStillJoinOrCreateRoom;
    private bool canChangeMasterClient;

    public static NetworkController Instance { get; private set; }

    /// <summary>The application id of release builds, which meet only each other.</summary>
    public string ProductionNetwork { get; set; }
    public string DevelopmentNetwork { get; set; }

    // development switches
    public bool UseProductionNetwork { get; set; }
    public bool IsMatchMakingEnabled { get; set; } = true;
    public bool IsAutoLeaveJoinEnabled { get; set; }
    public bool IsPrivateRoom { get; set; }
    public bool DebugOfflineMode { get; set; }
    public string OverrideJoinThisRoom { get; set; } = "";

    /// <summary>The player is leaving on purpose.</summary>
    public bool IsActiveLeaveRoom { get; set; }
    public bool IsConnectionLost { get; set; }

    /// <summary>A slow master may hand its role over.</summary>
    public bool UseMasterClientExchange { get; set; } = true;

    /// <summary>
    /// The room was joined by its friends' code. On the way into a match the request tells it; after the match it is
    /// still the last room that counts.
    /// </summary>
    public bool IsMatchAgainstFriends =>
        RequestedCode is not null && (isStillJoinOrCreateRoom || Client.Room.Name == RequestedCode);

    /// <summary>From the press on a play button until a room is joined, the first moments still in the menus.</summary>
    internal bool IsEnteringRoom => isStillJoinOrCreateRoom;

    /// <summary>From the press on a play button until the battle's screen closes.</summary>
    internal bool IsMatchOpen => isStillJoinOrCreateRoom || IsMatchScreenOpen;

    /// <summary>In a friends' room whose round has not started.</summary>
    public bool IsWaitingForFriends => IsMatchAgainstFriends && !GameController.Instance.IsRoundStarted;

    /// <summary>The friends' code that the player gave for the last match; null for a public one.</summary>
    internal string? RequestedCode { get; set; }

    /// <summary>The code that the player has typed, until it has led him to his friends.</summary>
    internal string TypedCode { get; set; } = "";

    /// <summary>
    /// The code of the friend's room that the player was in last. It is shown nowhere during a match, so he needs it to
    /// return after a crash or a lost connection, and for the next match. Each server has codes of its own.
    /// </summary>
    internal static string LastFriendsCode
    {
        get => Preferences.GetText(BackendAddress.GetKey(nameof(LastFriendsCode)));
        private set => Preferences.Set(BackendAddress.GetKey(nameof(LastFriendsCode)), value);
    }

    /// <summary>The room to which a friend has invited the player.</summary>
    public RoomListing? InvitedToRoom { get; set; }

    /// <summary>The arena of this match, or of the next.</summary>
    public PlayScene CurrentPlayScene { get; set; }

    public bool ShowConnectionIndicators { get; set; } = true;
    public int HighPingValue { get; set; } = 200;
    public int LowFpsValue { get; set; } = 20;

    /// <summary>The smoothed frame time in seconds.</summary>
    public float FpsDeltaTime { get; set; }
    public float Fps => 1 / FpsDeltaTime;

    /// <summary>The room that was joined last; empty after a match was cancelled.</summary>
    public string RoomName => roomName;

    public bool IsConnectionLatencyHigh => !useOfflineMode && Client.Statistics.RoundTripMilliseconds >= HighPingValue;

    private static RoomsClient Client => Multiplayer.Client;

    public bool IsLowFps() => Fps <= LowFpsValue;

    protected override void Created()
    {
        view = Object.GetRequired<NetworkView>();
        Multiplayer.Settings.Application =
            UseProductionNetwork || !DebugController.Verbose ? ProductionNetwork : DevelopmentNetwork;
        Multiplayer.Settings.GameVersion = Helpers.GetBundleVersion();
    }

    protected override void Enabled()
    {
        Instance = this;
        SubscribeToGame();
        SubscribeToClient();
    }

    protected override void Disabled()
    {
        StopRoutines();
        UnsubscribeFromGame();
        UnsubscribeFromClient();
    }

    protected override void Frame()
    {
        FpsDeltaTime += (Time.RealDelta - FpsDeltaTime) * FrameSmoothing;
        // the others play on; the tutorial, which is played alone, waits
        World.Current.RunsMinimised = IsMatchOpen && !TutorialController.Instance.IsInTutorial;
    }

    protected override void Quitting() => DisconnectFromServer();
}
