namespace Marchwyn.Server.Lobby;

/// <summary>
/// Spreads one client's room requests, which are expensive, over time. The first few pass at once; a client that goes on
/// is not refused but waits, so an honest one never notices.
/// </summary>
internal sealed class RequestPacer(TimeProvider time)
{
    private const int Burst = 5;

    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(0.5);

    private readonly long start = time.GetTimestamp();

    // when the requests so far would have come at an even pace
    private TimeSpan due;

    /// <summary>Completes when the next request may be handled.</summary>
    public Task WaitAsync()
    {
        var now = time.GetElapsedTime(start);
        due = (due > now ? due : now) + Interval;
        var delay = due - now - (Burst * Interval);
        return delay > TimeSpan.Zero ? Task.Delay(delay, time) : Task.CompletedTask;
    }
}
