namespace Marchwyn.Server;

using Marchwyn.Rooms.Rules;

/// <summary>
/// What the clients behind one address have done lately. The limits leave room for a school: they are several times what
/// <see cref="ServerLimits.PlayersPerAddress"/> players need who all play at once.
/// </summary>
/// <param name="players">How many may play there.</param>
internal sealed class AddressUse(ServerLimits limits, int players, TimeProvider time)
{
    private const int BurstSeconds = 4;

    private int connections;
    private int waitingClients;
    private int waitingPackets;

    /// <summary>Requests to the backend and for the tuning file.</summary>
    public RateLimiter Requests { get; } = Create(limits.RequestsPerMinute, TimeSpan.FromMinutes(1), time);

    public RateLimiter Registrations { get; } = Create(limits.RegistrationsPerHour, TimeSpan.FromHours(1), time);

    /// <summary>Answers to challenges; each costs a signature check.</summary>
    public RateLimiter Handshakes { get; } = Create(2 * limits.PlayersPerAddress, TimeSpan.FromSeconds(10), time);

    /// <summary>Friends' codes that named no room.</summary>
    public RateLimiter Guesses { get; } = Create(limits.PlayersPerAddress, TimeSpan.FromMinutes(10), time);

    /// <summary>Searches for a room: the lobby compares all rooms for each.</summary>
    public AddressTurns Searches { get; } = new(4);

    /// <summary>Requests to the backend, most of which write to the database.</summary>
    public AddressTurns DatabaseWork { get; } = new(8);

    /// <summary>
    /// Messages in the rooms, and whatever makes as much work as one. A player sends 4 a second and a master up to 20. One
    /// client alone reaches his own limit first, and is thrown out.
    /// </summary>
    public RateLimiter Work { get; } =
        Create(
            BurstSeconds * Math.Max(20 * players, 2 * limits.MessagesPerSecond),
            TimeSpan.FromSeconds(BurstSeconds),
            time
        );

    /// <summary>Clients that are connected.</summary>
    public int Connections => Volatile.Read(ref connections);

    public bool IsIdle =>
        Connections == 0
        && Volatile.Read(ref waitingClients) == 0
        && Requests.IsIdle
        && Registrations.IsIdle
        && Handshakes.IsIdle
        && Guesses.IsIdle
        && Work.IsIdle;

    public void AddConnection() => Interlocked.Increment(ref connections);

    public void RemoveConnection() => Interlocked.Decrement(ref connections);

    /// <summary>
    /// Updates the packets that wait for one of the clients (<see cref="Rooms.SendBacklog"/>). Returns how many now wait for
    /// all of them, and for each on average.
    /// </summary>
    public (int Total, int Average) UpdateWaiting(int before, int now)
    {
        int clients = Interlocked.Add(ref waitingClients, Math.Sign(now) - Math.Sign(before));
        int total = Interlocked.Add(ref waitingPackets, now - before);
        return (total, total / Math.Max(1, clients));
    }

    /// <summary>The count at once, regained evenly over the period.</summary>
    private static RateLimiter Create(int count, TimeSpan period, TimeProvider time) =>
        new(count / period.TotalSeconds, count, time);
}
