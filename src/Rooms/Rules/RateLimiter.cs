namespace Marchwyn.Rooms.Rules;

/// <summary>
/// Limits a use to a steady rate, and to a burst of it at once. Several can share a limiter: while it is enough, each
/// takes what he needs. After that, whoever takes no more than his share is still never refused, whatever the others do.
/// </summary>
public sealed class RateLimiter(double perSecond, double burst, TimeProvider time)
{
    private readonly Lock sync = new();
    private readonly RecentUse all = new();

    /// <summary>Nothing has been used lately, so a new limiter would do the same.</summary>
    public bool IsIdle
    {
        get
        {
            lock (sync)
                return all.Update(time, time.GetTimestamp(), perSecond) == 0;
        }
    }

    public bool TryTake(double amount = 1)
    {
        lock (sync)
        {
            bool isEnough = all.Update(time, time.GetTimestamp(), perSecond) + amount <= burst;
            if (isEnough)
                all.Add(amount);
            return isEnough;
        }
    }

    /// <param name="taker">One of those who share the limiter.</param>
    /// <param name="share">The part of the limiter that is always his.</param>
    /// <param name="reserve">The part of a burst that he leaves to others while he exceeds his share.</param>
    public bool TryTake(double amount, RecentUse taker, double share, double reserve = 0)
    {
        lock (sync)
        {
            long now = time.GetTimestamp();
            double ofAll = all.Update(time, now, perSecond) + amount;
            // what he took beyond his share while there was enough must not silence him for long afterwards
            double ofTaker = taker.Update(time, now, perSecond * share, most: burst * share) + amount;
            if (ofAll > burst * (1 - reserve) && ofTaker > burst * share)
                return false;
            all.Add(amount);
            taker.Add(amount);
            return true;
        }
    }

    public void GiveBack(double amount = 1)
    {
        lock (sync)
            all.Add(-amount);
    }
}
