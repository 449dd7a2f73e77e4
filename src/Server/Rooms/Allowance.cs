namespace Marchwyn.Server.Rooms;

using System.Diagnostics;

/// <summary>Something that fills up steadily to a limit, and is spent.</summary>
internal struct Allowance
{
    private readonly double perSecond;
    private readonly double most;
    private double left;
    private long filled = Stopwatch.GetTimestamp();

    public Allowance(double perSecond, double most)
    {
        this.perSecond = perSecond;
        this.most = left = most;
    }

    /// <summary>False when there isn't so much left.</summary>
    public bool Spend(double amount)
    {
        long now = Stopwatch.GetTimestamp();
        left = Math.Min(most, left + (perSecond * (now - filled) / Stopwatch.Frequency));
        filled = now;
        if (left < amount)
            return false;
        left -= amount;
        return true;
    }
}
