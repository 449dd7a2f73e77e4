namespace Marchwyn.Core;

using System.Globalization;

/// <summary>The calendar by the server's clock, so that nobody opens a chest by turning the device's clock on.</summary>
public sealed partial class TimeController
{
    private const float StartPatience = 30;
    private const string DateFormat = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

    public delegate void ServerTimeAvailableAction(bool isAvailable, DateTime currentServerPSTTime);

    /// <summary>The server has told its time, which is universal whatever the name says, or it has not.</summary>
    public static event ServerTimeAvailableAction? OnServerTimeAvailable;

    private Routine? request;
    private Routine? tick;
    private DateTime pausedAt;

    public DateTime CurrentServerUTCTime { get; private set; } = DeviceClock.UtcNow;
    public bool ServerTimeIsAvailable { get; private set; }

    /// <summary>The server's time, or this device's while the server's isn't known.</summary>
    public static DateTime GetServerOrLocalUtcTime() =>
        !DebugController.Verbose && Instance.ServerTimeIsAvailable ? Instance.CurrentServerUTCTime : DeviceClock.UtcNow;

    /// <summary>Asks the server for its time anew.</summary>
    public void UpdateServerTime()
    {
        request?.Stop();
        tick?.Stop();
        request = StartRoutine(AskServer());
        tick = StartRoutine(Tick());
    }

    /// <summary>Of a header that came several times the first date counts.</summary>
    internal static DateTime? ParseDate(string? header)
    {
        string first = string.Join(',', (header ?? "").Split(',').Take(2));
        return DateTime.TryParseExact(
            first,
            DateFormat,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
            out var time
        )
            ? time
            : null;
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
        {
            pausedAt = DeviceClock.UtcNow;
            return;
        }
        UpdateServerTime();
        // until the server answers: others ask at once how long the pause was
        var away = DeviceClock.UtcNow - pausedAt;
        if (away > TimeSpan.Zero)
            CurrentServerUTCTime += away;
    }

    private IEnumerator<Wait> AskServer()
    {
        DebugController.Log("#### SetUniversalTime");
        yield return GameServer.UntilReady(StartPatience);
        DateTime? time = null;
        if (GameServer.Ready.IsCompleted)
        {
            var answer = WebRequest.Get(GameServer.Address + "/").Send();
            yield return Wait.For(answer);
            time = ParseDate(answer.GetHeader("date"));
            if (answer.Error is { } error)
                DebugController.LogError("Error Servertime: " + error);
        }
        TakeTime(time);
    }

    private void TakeTime(DateTime? serverTime)
    {
        ServerTimeIsAvailable = serverTime is not null;
        if (serverTime is { } time)
        {
            CurrentServerUTCTime = time;
            OnServerTimeAvailable?.Invoke(true, time);
            DebugController.Log("### TimeController - OnServerTimeAvailable true: " + time);
            return;
        }
        var local = DeviceClock.UtcNow;
        if (OnServerTimeAvailable is not null)
        {
            DebugController.Log("### TimeController - OnServerTimeAvailable false");
            OnServerTimeAvailable(false, local);
        }
        CurrentServerUTCTime = local;
    }

    private IEnumerator<Wait> Tick()
    {
        while (true)
        {
            double start = Time.ExactReal;
            yield return Wait.Seconds(1);
            CurrentServerUTCTime += TimeSpan.FromSeconds(Time.ExactReal - start);
            // the clock goes on whatever happens to those who go by it
            Guard.Raise(this, OnTickAction, static tick => tick());
        }
    }
}
