namespace Marchwyn.Tests.Load;

using System.Diagnostics;

/// <summary>Counts what was sent and heard, and how long it took. Each thread has one of its own.</summary>
internal sealed class Tally
{
    private const int BucketsPerMillisecond = 10;

    private readonly long[] delays = new long[5_000 * BucketsPerMillisecond];

    public long Calls;
    public long Streams;
    public long HeardCalls;
    public long HeardStreams;

    public void Clear()
    {
        Array.Clear(delays);
        Calls = Streams = HeardCalls = HeardStreams = 0;
    }

    public void Hear(double sentAt)
    {
        double milliseconds = (Now - sentAt) * 1000;
        delays[Math.Clamp((int)(milliseconds * BucketsPerMillisecond), 0, delays.Length - 1)]++;
    }

    public void Add(Tally other)
    {
        for (int i = 0; i < delays.Length; i++)
            delays[i] += other.delays[i];
        Calls += other.Calls;
        Streams += other.Streams;
        HeardCalls += other.HeardCalls;
        HeardStreams += other.HeardStreams;
    }

    /// <summary>So many milliseconds at most took the given share of all messages.</summary>
    public double Delay(double share)
    {
        long wanted = (long)(delays.Sum() * share);
        int bucket = 0;
        for (long seen = 0; bucket < delays.Length && (seen += delays[bucket]) < wanted; )
            bucket++;
        return (bucket + 1.0) / BucketsPerMillisecond;
    }

    /// <summary>Seconds on a clock that all clients of this program share.</summary>
    public static double Now => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency;
}
