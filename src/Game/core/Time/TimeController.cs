namespace Marchwyn.Core;

/// <summary>The game's three clocks: the calendar, the round and the match.</summary>
public sealed partial class TimeController : Component
{
    public delegate void ServerTimeAvailableAction(bool isAvailable, DateTime currentServerPSTTime);

    public static event ServerTimeAvailableAction? OnServerTimeAvailable;

    public delegate void TimeIsRunningAction(bool isRunning);

    /// <summary>The battle timer starts, or has run out.</summary>
    public static event TimeIsRunningAction? OnTimeIsRunning;

    public delegate void TickAction();

    /// <summary>Once a second.</summary>
    public static event TickAction? OnTickAction;

    private bool isGameRunning;

    public static TimeController Instance { get; private set; }

    /// <summary>The calendar's time as the server tells it.</summary>
    public DateTime CurrentServerUTCTime { get; private set; }
    public bool ServerTimeIsAvailable { get; private set; }

    /// <summary>What is left of the round; never below 0.</summary>
    public uint LeftTimeInSeconds { get; private set; }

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

    /// <summary>The server's time, or this device's while the server's isn't known.</summary>
    public static DateTime GetServerOrLocalUtcTime() =>
        !DebugController.Verbose && Instance.Exists() && Instance.ServerTimeIsAvailable ? Instance.CurrentServerUTCTime : DateTime.UtcNow;

    public void ReportPlaytime(float playtimeDelta, bool isHuman)
    {
        if (!isGameRunning)
            return;
        if (isHuman)
            AccumulatedPlaytimeHumans += playtimeDelta;
        else
            AccumulatedPlayTimeBots += playtimeDelta;
    }

    /// <summary>The master's sums, for who joins late. Everybody counts on his own.</summary>
    public void UpdateCurrentPlaytimes(float accPlaytimeHumans, float accPlaytimeBots, float playtime)
    {
    }

    protected override void Created() => Instance = this;
}
