namespace Marchwyn.Rooms.Rules;

/// <summary>
/// Limits how fast players enter a room. The master sends every newcomer the state of the match, so visitors who come
/// and go without limit would make it exceed its own message limit.
/// </summary>
internal sealed class JoinRateLimiter(TimeProvider time)
{
    private const double Burst = 32;
    private const double JoinsPerSecond = 4;

    private double tokens = Burst;
    private long refilledAt = time.GetTimestamp();

    public bool TryAcquire()
    {
        long now = time.GetTimestamp();
        tokens = Math.Min(Burst, tokens + (time.GetElapsedTime(refilledAt, now).TotalSeconds * JoinsPerSecond));
        refilledAt = now;
        if (tokens < 1)
            return false;
        tokens--;
        return true;
    }
}
