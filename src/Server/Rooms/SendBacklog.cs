namespace Marchwyn.Server.Rooms;

/// <summary>
/// Bounds the memory for all that waits until clients have received earlier packets: in the transport, in a room's
/// history, on the way to another server. Each client may have a tenth of what is free, and each address a quarter: the
/// more of them fall behind, the less each gets, so together they never use up the whole.
/// </summary>
internal sealed class SendBacklog(ServerSettings settings, SessionRegistry sessions, TimeProvider time)
    : BackgroundService
{
    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(10);

    /// <summary>What a client who keeps up may always have: he has just joined, or his network has paused.</summary>
    public const int MinShare = 250;

    /// <summary>What counts as one packet where only the bytes are known.</summary>
    public const int PacketBytes = 1_000;

    private int total;

    /// <summary>
    /// Updates the number of packets that wait for one client. False when they are too many, or too many for his address
    /// and more than for others there.
    /// </summary>
    public bool TryUpdate(ref int waiting, int packets, AddressUse? address = null)
    {
        int before = Interlocked.Exchange(ref waiting, packets);
        int free = settings.Limits.Unacknowledged - Interlocked.Add(ref total, packets - before);
        var (ofAddress, average) = address?.UpdateWaiting(before, packets) ?? (0, 0);
        return packets <= Math.Max(MinShare, free / 10)
            && (packets <= average || ofAddress <= Math.Max(8 * MinShare, free / 4));
    }

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(CheckInterval, time);
        while (await timer.WaitForNextTickAsync(stoppingToken))
            CheckClients();
    }

    /// <summary>Disconnects those who have acknowledged nothing since several checks ago.</summary>
    public void CheckClients()
    {
        foreach (var session in sessions.All)
            session.CheckAcknowledgement();
    }
}
