namespace Marchwyn.Rooms.Rules;

/// <summary>How much somebody has used lately beyond a permitted rate.</summary>
public sealed class RecentUse
{
    private double amount;
    private long updatedAt;

    /// <param name="most">No more is remembered.</param>
    internal double Update(TimeProvider time, long now, double perSecond, double most = double.MaxValue)
    {
        amount = Math.Clamp(amount - (time.GetElapsedTime(updatedAt, now).TotalSeconds * perSecond), 0, most);
        updatedAt = now;
        return amount;
    }

    internal void Add(double used) => amount += used;
}
