namespace Marchwyn.Server.Rooms;

/// <summary>
/// Bounds the memory for packets that wait until clients acknowledge earlier ones. Each client may have a tenth of what
/// is free: the more of them fall behind, the less each gets, so together they never use up the whole.
/// </summary>
internal sealed class SendBacklog(ServerSettings settings, SessionRegistry sessions, TimeProvider time)
    : BackgroundService
{
    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(10);

    /// <summary>What a client who keeps up may always have: he has just joined, or his network has paused.</summary>
    public const int MinShare = 250;

    private int total;

    /// <summary>Updates the number of packets that wait for one client. False when they are too many.</summary>
    public bool TryUpdate(ref int waiting, int packets)
    {
        int sum = Interlocked.Add(ref total, packets - Interlocked.Exchange(ref waiting, packets));
        return packets <= Math.Max(MinShare, (settings.Limits.Unacknowledged - sum) / 10);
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
