namespace Marchwyn.Server;

using System.Threading.RateLimiting;

/// <summary>Tells what strangers do wrong, a few lines a second at most: a flood of it must not flood the log too.</summary>
internal sealed class QuietLog(ILoggerFactory logs)
{
    private const int LinesPerSecond = 1;
    private const int LinesAtOnce = 20;

    private readonly ILogger log = logs.CreateLogger("Rooms");
    private readonly Lock gate = new();
    private readonly TokenBucketRateLimiter lines = TokenBuckets.Create(
        LinesPerSecond,
        TimeSpan.FromSeconds(1),
        LinesAtOnce
    );
    private int swallowed;

    public void Write(string line)
    {
        int missing;
        lock (gate)
        {
            if (!lines.TryTake())
            {
                swallowed++;
                return;
            }

            missing = swallowed;
            swallowed = 0;
        }

        if (missing > 0)
            log.LogWarning("({Count} more lines like the ones before)", missing);
        log.LogWarning("{Line}", line);
    }
}
