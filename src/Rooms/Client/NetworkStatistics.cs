namespace Marchwyn.Rooms.Client;

/// <summary>What went over the connection so far.</summary>
public sealed class NetworkStatistics
{
    public int RoundTripMilliseconds { get; internal set; }

    /// <summary>By how much the round-trip time varies.</summary>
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
