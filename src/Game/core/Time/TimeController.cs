namespace Marchwyn.Core;

/// <summary>Keeps the server time, the battle timer and the match's play time.</summary>
public sealed partial class TimeController : Component
{
    public delegate void TickAction();

    /// <summary>Once a second.</summary>
    public static event TickAction? OnTickAction;

    private bool isGameRunning;

    public static TimeController Instance { get; private set; }

    // in seconds: the match's duration, and the sums over all player armies and all bot armies
    public float Playtime { get; set; }
    public float AccumulatedPlaytimeHumans { get; set; }
    public float AccumulatedPlayTimeBots { get; set; }

    /// <summary>Play time is being counted.</summary>
    public bool IsGameRunning
    {
        get => isGameRunning;
        set
        {
            if (isGameRunning != value)
                DebugController.Log("Game " + (value ? "Started!" : "Ended!"));
            isGameRunning = value;
        }
    }

    [PublicAPI]
    public void ReportPlaytime(float playtimeDelta, bool isHuman)
    {
        if (!isGameRunning)
            return;
        if (isHuman)
            AccumulatedPlaytimeHumans += playtimeDelta;
        else
            AccumulatedPlayTimeBots += playtimeDelta;
    }

    /// <summary>Receives the master's totals and ignores them: every client counts its own.</summary>
    public void UpdateCurrentPlaytimes(float accPlaytimeHumans, float accPlaytimeBots, float playtime) { }

    protected override void Created()
    {
        Instance = this;
        UpdateServerTime();
    }

    protected override void Enabled()
    {
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        GameController.OnRestart += ResetPlaytimes;
        GameController.OnCancelGameStarted += StopBattleTimer;
        // the next room may be joined within the same timer tick and needs a timer of its own
        Multiplayer.Client.RoomLeft += StopBattleTimer;
    }

    protected override void Disabled()
    {
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GameController.OnRestart -= ResetPlaytimes;
        GameController.OnCancelGameStarted -= StopBattleTimer;
        Multiplayer.Client.RoomLeft -= StopBattleTimer;
    }

    protected override void Frame()
    {
        CheckForMissedTime();
        if (isGameRunning)
            Playtime += Time.Delta;
    }

    /// <summary>A late joiner also counts from zero.</summary>
    private void ResetPlaytimes() => Playtime = AccumulatedPlaytimeHumans = AccumulatedPlayTimeBots = 0;

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.Battle)
            StartBattleTimer();
        else if (gameScreen == GameScreen.MainScreen)
            IsGameRunning = false;
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        if (!isGameRunning && !afterRespawn && Multiplayer.Client.IsMaster)
        {
            NetworkController.Instance.SendGameStartedRpc();
            ResetPlaytimes();
        }
        IsGameRunning = true;
    }

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        IsGameRunning = false;
        battleTimer?.Stop();
        isBattleTimeRunning = false;
    }
}
