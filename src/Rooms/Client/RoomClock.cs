namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Rules;

/// <summary>The client's estimate of the room's clock, from the recent sample with the shortest round trip.</summary>
internal sealed class RoomClock
{
    /// <summary>
    /// When a better sample sets the clock back by up to this much, the clock pauses instead of running backwards.
    /// </summary>
    private const int MaxHoldMilliseconds = 2_000;
    private const int MaxSamples = 8;

    private readonly (int RoundTrip, int Offset)[] samples = new (int, int)[MaxSamples];
    private TimeProvider time = TimeProvider.System;
    private long start;
    private int sampleCount;
    private int offset;
    private int last;

    /// <summary>Milliseconds since this client entered the room.</summary>
    public int Local => unchecked((int)(long)time.GetElapsedTime(start).TotalMilliseconds);

    /// <summary>0 until it is known, never afterwards.</summary>
    public int Now
    {
        get
        {
            if (last == 0)
                return 0;
            int now = unchecked(Local + offset);
            int back = unchecked(last - now);
            if (back is < 0 or > MaxHoldMilliseconds)
                last = RoomTime.Wrap(now);
            return last;
        }
    }

    public static double Seconds(int time) => unchecked((uint)time) / 1000.0;

    /// <summary>Restarts the clock for another room.</summary>
    public void Start(TimeProvider provider, int roomTime)
    {
        time = provider;
        start = provider.GetTimestamp();
        sampleCount = 0;
        offset = roomTime;
        last = RoomTime.Wrap(roomTime);
    }

    public void AddSample(int requestedAt, int roomTime)
    {
        int local = Local;
        int roundTrip = unchecked(local - requestedAt);
        if (roundTrip < 0 || last == 0)
            return;
        samples[sampleCount++ % MaxSamples] = (roundTrip, unchecked(roomTime + (roundTrip / 2) - local));

        var best = samples[0];
        for (int i = 1; i < Math.Min(sampleCount, MaxSamples); i++)
        {
            if (samples[i].RoundTrip < best.RoundTrip)
                best = samples[i];
        }
        offset = best.Offset;
    }
}
