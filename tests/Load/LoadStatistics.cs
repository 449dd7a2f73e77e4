namespace Marchwyn.Tests.Load;

using System.Diagnostics;

/// <summary>Counts sent and received messages and their latency. Each thread has its own instance.</summary>
internal sealed class LoadStatistics
{
    private const int BucketsPerMillisecond = 10;

    private readonly long[] histogram = new long[5_000 * BucketsPerMillisecond];

    public long SentCalls;
    public long SentStreams;
    public long ReceivedCalls;
    public long ReceivedStreams;

    public void Clear()
    {
        Array.Clear(histogram);
        SentCalls = SentStreams = ReceivedCalls = ReceivedStreams = 0;
    }

    public void RecordLatency(double sentAt)
    {
        double milliseconds = (Now - sentAt) * 1000;
        histogram[Math.Clamp((int)(milliseconds * BucketsPerMillisecond), 0, histogram.Length - 1)]++;
    }

    public void Add(LoadStatistics other)
    {
        for (int i = 0; i < histogram.Length; i++)
            histogram[i] += other.histogram[i];
        SentCalls += other.SentCalls;
        SentStreams += other.SentStreams;
        ReceivedCalls += other.ReceivedCalls;
        ReceivedStreams += other.ReceivedStreams;
    }

    /// <summary>The latency in milliseconds that the given share of all messages did not exceed.</summary>
    public double LatencyPercentile(double share)
    {
        long wanted = (long)(histogram.Sum() * share);
        int bucket = 0;
        for (long seen = 0; bucket < histogram.Length && (seen += histogram[bucket]) < wanted; )
            bucket++;
        return (bucket + 1.0) / BucketsPerMillisecond;
    }

    /// <summary>Seconds on a clock that all clients of this program share.</summary>
    public static double Now => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency;
}
