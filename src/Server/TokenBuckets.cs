namespace Marchwyn.Server;

using System.Threading.RateLimiting;

/// <summary>
/// Token buckets that refill when they are used: a timer for each would be tens of thousands of timers on a full
/// server.
/// </summary>
internal static class TokenBuckets
{
    /// <summary>
    /// A full bucket of <paramref name="burst"/> tokens that regains <paramref name="tokens"/> evenly over each period.
    /// </summary>
    public static TokenBucketRateLimiter Create(int tokens, TimeSpan period, int burst) =>
        new(
            new TokenBucketRateLimiterOptions
            {
                TokensPerPeriod = tokens,
                ReplenishmentPeriod = period,
                TokenLimit = burst,
                AutoReplenishment = false,
            }
        );

    public static bool TryTake(this TokenBucketRateLimiter bucket, int tokens = 1)
    {
        bucket.TryReplenish();
        using var lease = bucket.AttemptAcquire(tokens);
        return lease.IsAcquired;
    }
}
