namespace Marchwyn.Rooms.Client;

/// <summary>The traffic counters and round-trip time of a connection.</summary>
public sealed class NetworkStatistics
{
    public int RoundTripMilliseconds { get; internal set; }

    /// <summary>The smoothed change of the round-trip time between measurements.</summary>
    public int RoundTripVariance { get; internal set; }
    public long MessagesOut { get; internal set; }
    public long MessagesIn { get; internal set; }
    public long PacketsOut { get; internal set; }
    public long PacketsIn { get; internal set; }
    public long BytesOut { get; internal set; }
    public long BytesIn { get; internal set; }

    internal void MeasureRoundTrip(int milliseconds)
    {
        int change = RoundTripMilliseconds == 0 ? 0 : Math.Abs(milliseconds - RoundTripMilliseconds);
        RoundTripVariance += (change - RoundTripVariance) / 4;
        RoundTripMilliseconds = milliseconds;
    }
}
