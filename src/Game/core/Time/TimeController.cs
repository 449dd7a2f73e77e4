namespace Marchwyn.Core;

/// <summary>The game's three clocks: the calendar, the round and the match.</summary>
public sealed partial class TimeController : Component
{
    public delegate void TickAction();

    /// <summary>Once a second.</summary>
    public static event TickAction? OnTickAction;

    private bool isGameRunning;

    public static TimeController Instance { get; private set; }

    // seconds of this match: of the match itself, and summed over the armies of players and of bots
    public float Playtime { get; set; }
    public float AccumulatedPlaytimeHumans { get; set; }
    public float AccumulatedPlayTimeBots { get; set; }

    /// <summary>The match's clock runs.</summary>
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

    public void ReportPlaytime(float playtimeDelta, bool isHuman)
    {
        if (!isGameRunning)
            return;
        if (isHuman)
            AccumulatedPlaytimeHumans += playtimeDelta;
        else
            AccumulatedPlayTimeBots += playtimeDelta;
    }

    /// <summary>The master's sums, for who joins late. Everybody counts on his own, so they change nothing.</summary>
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
        GameController.OnRestart += ForgetPlaytimes;
        GameController.OnCancelGameStarted += StopBattleTimer;
        // the next room, which may come within the same second, counts anew
        Multiplayer.Client.RoomLeft += StopBattleTimer;
    }

    protected override void Disabled()
    {
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GameController.OnRestart -= ForgetPlaytimes;
        GameController.OnCancelGameStarted -= StopBattleTimer;
        Multiplayer.Client.RoomLeft -= StopBattleTimer;
    }

    protected override void Frame()
    {
        if (isGameRunning)
            Playtime += Time.Delta;
    }

    /// <summary>Also on those who join a match that runs: they count their own.</summary>
    private void ForgetPlaytimes() => Playtime = AccumulatedPlaytimeHumans = AccumulatedPlayTimeBots = 0;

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
            ForgetPlaytimes();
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
