namespace Marchwyn.Core;

/// <summary>Starting the round and closing old rooms.</summary>
public sealed partial class GameController
{
    /// <summary>The room property that holds the room time at which the round began.</summary>
    public const string RoomOpenKey = "OpenRoomServerTimestamp";

    private const float PollSeconds = 0.1f;
    private const int OverdueSeconds = 5;

    public delegate void OnRestartHandler();

    public static event OnRestartHandler? OnRestart;

    public delegate void OnFriendsMatchStartedHandler();

    public static event OnFriendsMatchStartedHandler? OnFriendsMatchStarted;

    private Routine? closingCheck;

    // every client tracks the master's pending tasks, to finish them if it becomes the master
    private bool isOpeningTimeDue;
    private bool isStartPressed;

    public bool IsRoundStarted { get; set; }

    /// <summary>The master has started the round for all.</summary>
    internal bool IsRoundStartReceived { get; private set; }

    /// <summary>When the master started the round, on the room's clock.</summary>
    internal int RoundStartTime { get; private set; }

    /// <summary>Resets the per-match state.</summary>
    public void RestartGame()
    {
        LeaguePointsToAddToUser = 0;
        CurrentRank = 1;
        HasLevelUp = GameCanceled = IsRoundStarted = false;
        IsRoundStartReceived = isOpeningTimeDue = isStartPressed = false;
        Kills = Deaths = 0;
        ConqueredCamps = ConqueredRunestone = ConqueredTreasures = ConqueredBuffs = 0;
        cancelRoutine?.Stop();
        OnRestart?.Invoke();
    }

    /// <summary>Called for every player's army that is created; only the first call starts the round.</summary>
    public void StartNewRound()
    {
        if (IsRoundStarted)
            return;
        GameCanceled = false;
        IsRoundStarted = true;
        if (Multiplayer.Client.IsMaster)
            SendRoundStart();
    }

    [RemoteCall(From = Sender.Master)]
    public void OnStartNewRound(MessageInfo info)
    {
        // during a hand-over both masters may have sent it
        if (IsRoundStartReceived)
            return;
        IsRoundStartReceived = true;
        RoundStartTime = info.SentAt;
        bool wasWaiting = !IsRoundStarted;
        IsRoundStarted = true;
        if (wasWaiting)
            OnFriendsMatchStarted?.Invoke();
        ShowFriendsRoom();
        StartRoutine(StartRound());
        // the call may arrive while this client has no arena
        if (SwarmsController.Instance.Exists())
            SwarmsController.Instance.FrezzeSwarms(false);
    }

    /// <summary>
    /// Starts the round of a friends' room; only the master can. The server decides: it may have given the role to another.
    /// </summary>
    public void StartFriendsMatch()
    {
        if (!Multiplayer.Client.IsMaster)
            return;
        isStartPressed = true;
        SendRoundStart();
    }

    /// <summary>Writes the opening time without starting the round, so waiting for friends uses round time.</summary>
    public void SetServerStartTime() => StartRoutine(WriteOpeningTime());

    private void SendRoundStart() =>
        Object.GetRequired<NetworkView>().CallBuffered(nameof(OnStartNewRound), CallTarget.AllThroughServer);

    private void HandleMasterChanged(RoomPlayer master)
    {
        if (!master.IsLocal)
        {
            // the host gets the role back, but a friend must not start it when the host goes
            isStartPressed &= NetworkController.Instance.IsInOwnFriendsRoom;
            return;
        }
        if (IsRoundStartReceived)
            ShowFriendsRoom();
        if ((IsRoundStarted || isStartPressed) && !IsRoundStartReceived)
            SendRoundStart();
        if (isOpeningTimeDue || NetworkController.Instance.IsWaitingForFriends)
            SetServerStartTime();
        HandlePlayersChanged(master);
    }

    /// <summary>Matchmaking finds it from now on.</summary>
    private static void ShowFriendsRoom()
    {
        var client = Multiplayer.Client;
        if (NetworkController.Instance.IsMatchAgainstFriends && client is { IsMaster: true, Room.IsOpen: true })
            client.SetRoomAccess(isOpen: true, isVisible: true);
    }

    private IEnumerator<Wait> StartRound()
    {
        yield return StartRoutine(WriteOpeningTime());
        TimeController.Instance.StartBattleTimer();
    }

    private IEnumerator<Wait> WriteOpeningTime()
    {
        isOpeningTimeDue = true;
        var client = Multiplayer.Client;
        if (!client.IsMaster)
            yield break;
        while (client.Time == 0 && client.IsInRoom)
            yield return Wait.Seconds(PollSeconds);
        if (!client.IsInRoom)
        {
            DebugController.LogWarning("Lost Connection to room after SetRoundStartTime");
            CancelGame(true, false);
        }
        // an earlier master may have written it
        else if (client.Room.Properties.Get<int?>(RoomOpenKey) is not { } opened || IsStartOverdue(opened))
            client.SetRoomProperties(new PropertyTable { [RoomOpenKey] = client.Time });
    }

    /// <summary>
    /// The room's last master let the time pass in which friends wait for each other. They get it again.
    /// </summary>
    private bool IsStartOverdue(int opened) =>
        !IsRoundStarted
        && unchecked((uint)(Multiplayer.Client.Time - opened)) / 1000
            > Balancing.Instance.WaitingTimeTillRoomCodeMatchStarts + OverdueSeconds;

    private void HandlePlayersChanged(RoomPlayer player)
    {
        closingCheck?.Stop();
        closingCheck = StartRoutine(CloseOldRoom());
    }

    private static IEnumerator<Wait> CloseOldRoom()
    {
        var client = Multiplayer.Client;
        if (!client.IsMaster)
            yield break;
        while (client.Time == 0 && client.IsInRoom)
            yield return Wait.Seconds(PollSeconds);
        if (!client.IsInRoom || client.Room.Properties.Get<int?>(RoomOpenKey) is not { } opened)
            yield break;
        if (unchecked((uint)(client.Time - opened)) / 1000 >= Balancing.Instance.RoomCloseTimeInSeconds)
            NetworkController.Instance.CloseRoom();
    }
}
