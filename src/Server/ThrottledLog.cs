namespace Marchwyn.Server;

using Marchwyn.Rooms.Rules;

/// <summary>A rate-limited log for what clients can cause, so that a flood of packets does not flood the log.</summary>
internal sealed class ThrottledLog(ILoggerFactory logs)
{
    private const int LinesPerSecond = 1;
    private const int BurstLines = 20;

    private readonly ILogger log = logs.CreateLogger("Clients");
    private readonly Lock sync = new();
    private readonly RateLimiter limiter = new(LinesPerSecond, BurstLines, TimeProvider.System);
    private int suppressedCount;

    public void Write(string line)
    {
        int suppressed;
        lock (sync)
        {
            if (!limiter.TryTake())
            {
                suppressedCount++;
                return;
            }

            suppressed = suppressedCount;
            suppressedCount = 0;
        }

        if (suppressed > 0)
            log.LogWarning("({Count} lines suppressed)", suppressed);
        log.LogWarning("{Line}", line);
    }
}
