namespace Marchwyn.Rooms.Rules;

/// <summary>How much somebody has used lately beyond a permitted rate.</summary>
public sealed class RecentUse
{
    private double amount;
    private long updatedAt;

    internal double Update(TimeProvider time, long now, double perSecond)
    {
        amount = Math.Max(0, amount - (time.GetElapsedTime(updatedAt, now).TotalSeconds * perSecond));
        updatedAt = now;
        return amount;
    }

    internal void Add(double used) => amount += used;
}
