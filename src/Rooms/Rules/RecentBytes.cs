namespace Marchwyn.Rooms.Rules;

/// <summary>How much was sent lately beyond a permitted rate.</summary>
internal sealed class RecentBytes
{
    private double bytes;
    private long updatedAt;

    public double Update(TimeProvider time, long now, double bytesPerSecond)
    {
        bytes = Math.Max(0, bytes - (time.GetElapsedTime(updatedAt, now).TotalSeconds * bytesPerSecond));
        updatedAt = now;
        return bytes;
    }

    public void Add(int size) => bytes += size;
}
