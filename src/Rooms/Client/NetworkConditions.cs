namespace Marchwyn.Rooms.Client;

/// <summary>A worse network than the real one, for tests and debug panels. It can be changed while playing.</summary>
public sealed class NetworkConditions
{
    public bool IsOn { get; set; }

    /// <summary>Added to every packet, each way.</summary>
    public int LagMilliseconds { get; set; }

    /// <summary>Each packet takes up to so much longer, which also changes their order.</summary>
    public int JitterMilliseconds { get; set; }
    public int LossPercent { get; set; }

    /// <summary>How long a packet is held; none: it is lost.</summary>
    internal int? Delay(Random random) =>
        !IsOn ? 0
        : random.Next(100) < LossPercent ? null
        : LagMilliseconds + random.Next(JitterMilliseconds + 1);
}
