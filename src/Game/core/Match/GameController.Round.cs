namespace Marchwyn.Core;

/// <summary>The beginning of a round, and the age of its room.</summary>
public sealed partial class GameController
{
    /// <summary>The room's property with its clock's time when the round began, from which all players count down.</summary>
    public const string RoomOpenKey = "OpenRoomServerTimestamp";

    private const float PollSeconds = 0.1f;

    public delegate void OnRestartHandler();

    public static event OnRestartHandler? OnRestart;

    public delegate void OnFriendsMatchStartedHandler();

    public static event OnFriendsMatchStartedHandler? OnFriendsMatchStarted;

    private Routine? closingCheck;

    public bool IsRoundStarted { get; set; }

    /// <summary>Forgets the last match.</summary>
    public void RestartGame()
    {
        LeaguePointsToAddToUser = 0;
        CurrentRank = 1;
        HasLevelUp = GameCanceled = IsRoundStarted = false;
        Kills = Deaths = 0;
        ConqueredCamps = ConqueredRunestone = ConqueredTreasures = ConqueredBuffs = 0;
        leaving?.Stop();
        OnRestart?.Invoke();
    }

    /// <summary>Called whenever a player's army comes; only the first one starts the round.</summary>
    public void StartNewRound()
    {
        if (IsRoundStarted)
            return;
        GameCanceled = false;
        IsRoundStarted = true;
        if (Multiplayer.Client.IsMaster)
            Object.Need<NetworkView>().CallBuffered(nameof(OnStartNewRound), CallTarget.AllThroughServer);
    }

    [RemoteCall(From = Sender.Master)]
    public void OnStartNewRound()
    {
        if (!IsRoundStarted)
            OnFriendsMatchStarted?.Invoke();
        IsRoundStarted = true;
        StartRoutine(StartRound());
        if (SwarmsController.Instance.Exists())
            SwarmsController.Instance.FrezzeSwarms(false);
    }

    /// <summary>The host lets the friends begin.</summary>
    public void StartFriendsMatch()
    {
        if (!Multiplayer.Client.IsMaster)
            return;
        Multiplayer.Client.SetRoomAccess(Multiplayer.Client.Room.IsOpen, isVisible: true);
        StartNewRound();
        OnFriendsMatchStarted?.Invoke();
    }

    /// <summary>In a room of friends the time runs while the host still waits for them.</summary>
    public void SetServerStartTime() => StartRoutine(NoteRoomOpen());

    private IEnumerator<Wait> StartRound()
    {
        yield return StartRoutine(NoteRoomOpen());
        TimeController.Instance.StartBattleTimer();
    }

    private IEnumerator<Wait> NoteRoomOpen()
    {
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
        // a master before this one may have noted it
        else if (!client.Room.Properties.ContainsKey(RoomOpenKey))
            client.SetRoomProperties(new PropertyTable { [RoomOpenKey] = client.Time });
    }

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
            client.SetRoomAccess(isOpen: false, isVisible: false);
    }
}
