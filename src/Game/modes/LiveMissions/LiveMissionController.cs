namespace Marchwyn.LiveMission;

/// <summary>
/// Runs three live missions in every match, with pauses between them, and then ends the match. The master chooses each
/// mission and names its winner; every client runs the timers and counts the scores.
/// </summary>
public sealed partial class LiveMissionController : Component
{
    public const int MissionsPerMatch = 3;

    public delegate void OnLiveMissionStartedHandler(LiveMissionData mission);

    /// <summary>Also raised for a late joiner who resumes a running mission.</summary>
    public static event OnLiveMissionStartedHandler? OnLiveMissionStarted;

    public delegate void OnLiveMissionChangedHandler();

    /// <summary><see cref="CurrentLiveMission"/> was replaced.</summary>
    public static event OnLiveMissionChangedHandler? OnLiveMissionChanged;

    private readonly LiveMission pause = new();
    private LiveMissionType lastMissionType;

    /// <summary>Which of the match's missions was started last, from 1.</summary>
    private int missionNumber;

    /// <summary>The master of the last mission's start; none after a hand-over in a pause.</summary>
    private RoomPlayer? missionStarter;

    // all who have started a mission since the last pause: during a hand-over two masters may
    private readonly HashSet<RoomPlayer> starters = [];

    // the room is that of a real match, and this client has not left it
    private bool isInMatch;

    public static LiveMissionController Instance { get; private set; }

    /// <summary>The number of missions finished in this match.</summary>
    public IntVariable CurrentLiveMissionIndex { get; set; }

    public LiveMission CurrentLiveMission { get; private set; } = new();

    /// <summary>The soldier count of the golden goat's army before its transformation.</summary>
    public int PreGoldenGoatBoidCount { get; set; }

    /// <summary>
    /// The mission whose rules apply. During a pause that is one that changes nothing. This is already so when a
    /// mission has just finished, while listeners can still read the mission itself.
    /// </summary>
    public LiveMission Rules => CurrentLiveMission.IsFinished ? pause : CurrentLiveMission;

    public bool IsMissionRunning => GetCurrentLiveMissionType() != LiveMissionType.None;

    /// <summary>The running mission, or the next one, is followed by the end of the match.</summary>
    public bool IsLastMission => CurrentLiveMissionIndex.Value >= MissionsPerMatch - 1;

    private static RoomsClient Client => Multiplayer.Client;

    /// <summary>The rules of this type, whether such a mission runs or not.</summary>
    public LiveMission GetRules(LiveMissionType type) => type == Rules.LiveMissionType ? Rules : CreateMission(type);

    /// <summary>The first tuning entry of this type, or else a default.</summary>
    public LiveMissionData GetData(LiveMissionType type) =>
        Balancing.Instance.LiveMissionData.Find(data => data.LiveMissionType == type)
        ?? LiveMissionData.CreateDefault(type);

    [PublicAPI]
    public LiveMission GetCurrentLiveMission() => CurrentLiveMission;

    /// <summary>None from a mission's finish on.</summary>
    public LiveMissionType GetCurrentLiveMissionType() => Rules.LiveMissionType;

    public LiveMissionData GetCurrentLiveMissionData() => CurrentLiveMission.LiveMissionData;

    public IReadOnlyDictionary<int, int> GetCurrentLiveMissionScore() =>
        CurrentLiveMission.LiveMissionScore.GetCurrentScore();

    /// <summary>The leading army's id; -1 for none.</summary>
    [PublicAPI]
    public int GetCurrentMissionLeaderPlayerId() => CurrentLiveMission.LiveMissionScore.GetLeader();

    public bool IsActiveSkillUsable(ActiveSkillType skill) => Rules.IsActiveSkillUsable(skill);

    public bool IsPowerUpUsable(PowerUp.PowerUpType powerUp) =>
        powerUp != PowerUp.PowerUpType.None && Rules.IsPowerUpUsable(powerUp);

    /// <summary>
    /// A match starts with a clean slate; in a friends' room the first pause waits for the round's start.
    /// </summary>
    public void OnJoinedRoom()
    {
        StopLiveMission();
        endOfMatch?.Stop();
        ResetLiveMissionResults();
        isInMatch = true;
        if (!NetworkController.Instance.IsMatchAgainstFriends)
            StartNewRoundTimer(true);
    }

    public void StartTutorialMission(bool isFirstMissionAfterTutorialMission) =>
        StartNextLiveMission(isFirstMissionAfterTutorialMission);

    /// <summary>Chooses the next mission and starts it on all clients. Only the master can.</summary>
    public void StartNextLiveMission(bool isFirstMissionAfterTutorialMission)
    {
        if (!Client.IsMaster)
            return;
        lastMissionType =
            TutorialController.Instance.IsMissionTutorialActive() ? LiveMissionType.KillerKing
            : isFirstMissionAfterTutorialMission ? LiveMissionType.GoldRush
            : SelectNextRandomLiveMission();
        if (lastMissionType != LiveMissionType.None)
            SendOnLiveMissionStarted(lastMissionType);
    }

    public void FinishLiveMission(int winnerID) => SendOnMissionFinished(winnerID);

    /// <summary>For testers: ends the running mission without a winner, and starts another.</summary>
    public void TriggerLiveMission(LiveMissionType type)
    {
        SendOnMissionFinished(LiveMission.Nobody);
        if (type != LiveMissionType.None)
            SendOnLiveMissionStarted(type);
    }

    /// <summary>Stops the mission or the pause on this client alone, without a winner.</summary>
    public void StopLiveMission()
    {
        StopTimer();
        StopNextMissionTimer();
        Install(LiveMissionType.None);
        lastWinner = "";
    }

    protected override void Created()
    {
        Instance = this;
        view = Object.GetRequired<NetworkView>();
    }

    protected override void Enabled()
    {
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        GameController.OnCancelGame += HandleOnCancelGame;
        Client.RoomLeft += LeaveMatch;
        Client.PlayerJoined += OnNetworkPlayerConnected;
        Client.MasterChanged += OnMasterClientSwitched;
        Client.ConnectionFailed += OnConnectionFail;
    }

    protected override void Disabled()
    {
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
        GameController.OnCancelGame -= HandleOnCancelGame;
        Client.RoomLeft -= LeaveMatch;
        Client.PlayerJoined -= OnNetworkPlayerConnected;
        Client.MasterChanged -= OnMasterClientSwitched;
        Client.ConnectionFailed -= OnConnectionFail;
        // the armies that are destroyed on quitting must not decide a mission
        CurrentLiveMission.Destroy();
    }

    protected override void Quitting() => StopLiveMission();

    /// <summary>The class has the type's name; for None it is the base.</summary>
    private LiveMission CreateMission(LiveMissionType type)
    {
        string name = typeof(LiveMission).FullName + (type == LiveMissionType.None ? "" : type);
        var kind =
            typeof(LiveMission).Assembly.GetType(name)
            ?? throw new ArgumentOutOfRangeException(nameof(type), type, $"expected a class {name}");
        var mission = (LiveMission)Activator.CreateInstance(kind)!; // only Nullable<T> gives null
        mission.InitLiveMission(GetData(type), this);
        return mission;
    }

    /// <summary>Never the last mission again, unless it is the only one; None when none is available.</summary>
    private LiveMissionType SelectNextRandomLiveMission()
    {
        var types = Enum.GetValues<LiveMissionType>()
            .Where(type => type != LiveMissionType.None && GetData(type).IsAvailable)
            .ToList();
        if (types.Count > 1)
            types.Remove(lastMissionType);
        return types.Count == 0 ? LiveMissionType.None : types[RandomNumbers.Shared.Range(0, types.Count)];
    }

    private void Install(LiveMissionType type)
    {
        var mission = CreateMission(type);
        CurrentLiveMission.Destroy();
        CurrentLiveMission = mission;
        SafeCall.Raise(this, OnLiveMissionChanged, static handler => handler());
    }

    /// <param name="state">The master's record of a mission that is already running.</param>
    private void StartNewMission(LiveMissionType type, MessageInfo info, byte[]? state)
    {
        if (!IsMissionRunning)
            starters.Clear();
        starters.Add(info.Sender);
        // a stranger who led the friends' room before may have told some of them of missions that the others never had
        if (NetworkController.IsInFriendsRoom && missionStarter != info.Sender)
            CurrentLiveMissionIndex.SetValue(FriendsMissionCount.Value);
        missionStarter = info.Sender;
        StopNextMissionTimer();
        CurrentLiveMission.IsFinished = true;
        Install(type);
        missionNumber = CurrentLiveMissionIndex.Value + 1;
        // a later master must not repeat it either
        lastMissionType = type;
        CurrentLiveMission.StartLiveMission(setEndTime: state is null);
        if (state is not null)
            CurrentLiveMission.DeserializeLiveMission(state);
        // a client that was stalled hears of the start late
        else
            CurrentLiveMission.EndTimeStamp -= unchecked(Client.Time - info.SentAt);
        SafeCall.Raise(this, OnLiveMissionStarted, handler => handler(GetCurrentLiveMissionData()));
        StartTimer();
    }

    private void LeaveMatch()
    {
        isInMatch = false;
        nextMissionStartTime = 0;
        endOfMatch?.Stop();
        StopLiveMission();
    }

    private void OnConnectionFail(ConnectionFailure cause)
    {
        // an offline match goes on, whatever becomes of an attempt to connect
        if (!Client.IsInRoom)
            LeaveMatch();
    }

    private void HandleOnGameScreenChanged(GameScreen screen)
    {
        // the room may be joined before the loading screen opens
        if (screen is not (GameScreen.Battle or GameScreen.Loading or GameScreen.Waiting))
            StopLiveMission();
    }

    /// <summary>A late joiner hears this too, and keeps the master's schedule.</summary>
    private void HandleOnFriendsMatchStarted()
    {
        CatchUpWithFriends();
        if (!isInMatch || IsMissionRunning || IsCheckNextMissionStartTimerRunning)
            return;
        // counted from when it was sent: a client that was stalled hears of it late
        nextMissionStartTime = GetPauseEnd(GameController.Instance.RoundStartTime);
        StartNewRoundTimer(setTime: MillisecondsUntil(nextMissionStartTime) <= 0);
    }

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => endOfMatch?.Stop();
}
