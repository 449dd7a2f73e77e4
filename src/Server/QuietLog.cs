namespace Marchwyn.Server;

using Marchwyn.Server.Rooms;

/// <summary>Tells what strangers do wrong, a few lines a second at most: a flood of it must not flood the log too.</summary>
internal sealed class QuietLog(ILoggerFactory logs)
{
    private const int LinesPerSecond = 1;
    private const int LinesAtOnce = 20;

    private readonly ILogger log = logs.CreateLogger("Rooms");
    private readonly Lock gate = new();
    private Allowance lines = new(LinesPerSecond, LinesAtOnce);
    private int swallowed;

    public void Write(string line)
    {
        int missing;
        lock (gate)
        {
            if (!lines.Spend(1))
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
