namespace Marchwyn.Core;

using System.Globalization;

/// <summary>The server's date and time, so that changing the device clock does not shorten timers.</summary>
public sealed partial class TimeController
{
    private const float ServerStartTimeoutSeconds = 30;
    private const string DateFormat = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

    public delegate void ServerTimeAvailableAction(bool isAvailable, DateTime currentServerPSTTime);

    /// <summary>The time request has succeeded or failed. The time is UTC, despite the parameter's name.</summary>
    public static event ServerTimeAvailableAction? OnServerTimeAvailable;

    private Routine? request;
    private Routine? tick;
    private DateTime pausedAt;

    public DateTime CurrentServerUTCTime { get; private set; } = DeviceClock.UtcNow;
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
        if (paused)
        {
            pausedAt = DeviceClock.UtcNow;
            return;
        }
        UpdateServerTime();
        // an estimate until the server answers: other components read the pause's length at once
        var pauseDuration = DeviceClock.UtcNow - pausedAt;
        if (pauseDuration > TimeSpan.Zero)
            CurrentServerUTCTime += pauseDuration;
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
            double start = Time.ExactReal;
            yield return Wait.Seconds(1);
            CurrentServerUTCTime += TimeSpan.FromSeconds(Time.ExactReal - start);
            // an exception in a handler must not stop the clock
            SafeCall.Raise(this, OnTickAction, static handler => handler());
        }
    }
}
