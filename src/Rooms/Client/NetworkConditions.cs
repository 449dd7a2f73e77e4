namespace Marchwyn.Rooms.Client;

/// <summary>
/// Simulated lag, jitter and loss, for tests and debug panels. The values can be changed while connected.
/// </summary>
public sealed class NetworkConditions
{
    public bool IsEnabled { get; set; }

    /// <summary>Added to every packet, each way.</summary>
    public int LagMilliseconds { get; set; }

    /// <summary>The maximum random extra delay of a packet; it also reorders packets.</summary>
    public int JitterMilliseconds { get; set; }
    public int LossPercent { get; set; }

    /// <summary>The delay of a packet in milliseconds; null when it is dropped.</summary>
    internal int? Delay(Random random) =>
        !IsEnabled ? 0
        : random.Next(100) < LossPercent ? null
        : LagMilliseconds + random.Next(JitterMilliseconds + 1);
}
