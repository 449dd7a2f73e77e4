namespace Marchwyn.Core;

using System.Globalization;

/// <summary>The server's date and time, so that changing the device clock does not shorten timers.</summary>
public sealed partial class TimeController
{
    private const float ServerStartTimeoutSeconds = 30;
    private const string DateFormat = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

    /// <summary>How far the device's clock may advance between two frames before it counts as missed time.</summary>
    private static readonly TimeSpan MaxClockJump = TimeSpan.FromSeconds(5);

    public delegate void ServerTimeAvailableAction(bool isAvailable, DateTime currentServerPSTTime);

    /// <summary>The time request has succeeded or failed. The time is UTC, despite the parameter's name.</summary>
    public static event ServerTimeAvailableAction? OnServerTimeAvailable;

    private Routine? request;
    private Routine? tick;

    /// <summary>The device's time in the latest frame, or when the game was paused.</summary>
    private DateTime deviceTime = DeviceClock.UtcNow;

    /// <summary>The server's time when the real time was 0.</summary>
    private DateTime serverTimeAtStart = DeviceClock.UtcNow.AddSeconds(-Time.ExactReal);

    public DateTime CurrentServerUTCTime
    {
        get => serverTimeAtStart.AddSeconds(Time.ExactReal);
        private set => serverTimeAtStart = value.AddSeconds(-Time.ExactReal);
    }

    public bool ServerTimeIsAvailable { get; private set; }

    /// <summary>The server's time, or this device's while the server's isn't known.</summary>
    public static DateTime GetServerOrLocalUtcTime() =>
        !DebugController.Verbose && Instance.ServerTimeIsAvailable ? Instance.CurrentServerUTCTime : DeviceClock.UtcNow;

    /// <summary>Requests the server time again.</summary>
    public void UpdateServerTime()
    {
        request?.Stop();
        tick?.Stop();
        request = StartRoutine(RequestServerTime());
        tick = StartRoutine(Tick());
    }

    /// <summary>Parses an HTTP date header; of a repeated header the first date is used.</summary>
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
        if (!paused)
            CatchUp(DeviceClock.UtcNow - deviceTime);
        deviceTime = DeviceClock.UtcNow;
    }

    /// <summary>While the machine sleeps, the game's own clocks stand still. Only the device's shows how long it was.</summary>
    private void CheckForMissedTime()
    {
        var now = DeviceClock.UtcNow;
        var missed = now - deviceTime - TimeSpan.FromSeconds(Time.RealDelta);
        // the clock may also have been set back, and with it that of the server on this machine
        if (missed > MaxClockJump || now < deviceTime - MaxClockJump)
            CatchUp(missed);
        deviceTime = now;
    }

    private void CatchUp(TimeSpan missed)
    {
        UpdateServerTime();
        // an estimate until the server answers: other components read how much time has passed at once
        if (missed > TimeSpan.Zero)
            serverTimeAtStart += missed;
    }

    private IEnumerator<Wait> RequestServerTime()
    {
        DebugController.Log("#### SetUniversalTime");
        yield return GameServer.UntilReady(ServerStartTimeoutSeconds);
        DateTime? time = null;
        if (GameServer.Ready.IsCompleted)
        {
            var response = WebRequest.Get(GameServer.Address + "/").Send();
            yield return Wait.For(response);
            time = ParseDate(response.GetHeader("date"));
            if (response.Error is { } error)
                DebugController.LogError("Error Servertime: " + error);
        }
        ApplyServerTime(time);
    }

    internal void ApplyServerTime(DateTime? serverTime)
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
            yield return Wait.Seconds(1);
            // an exception in a handler must not stop the clock
            SafeCall.Raise(this, OnTickAction, static handler => handler());
        }
    }
}
