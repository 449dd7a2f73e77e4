namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;

/// <summary>What one client may do, and his part in what his address may (<see cref="AddressUse"/>).</summary>
internal sealed class ClientLimits(AddressUse address, ServerLimits limits, TimeProvider time)
{
    private const int BurstSeconds = 4;
    private const int RequestsPerSecond = 2;
    private const int RequestBurst = 5;

    /// <summary>To search and enter a room makes as much work as this many messages.</summary>
    private const int RequestWork = 20;

    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(0.1);

    private readonly RateLimiter messages = new(
        limits.MessagesPerSecond,
        BurstSeconds * limits.MessagesPerSecond,
        time
    );
    private readonly RateLimiter bytes = new(
        limits.BytesPerSecond,
        Math.Max(Limits.Message, BurstSeconds * limits.BytesPerSecond),
        time
    );
    private readonly RateLimiter refusals = new(0.5, limits.Refusals, time);
    private readonly RateLimiter requests = new(RequestsPerSecond, RequestBurst, time);
    private readonly RecentUse work = new();

    public AddressUse Address => address;

    public bool MayReceive(int messageSize) => messages.TryTake() && bytes.TryTake(messageSize);

    public bool MayRefuse() => refusals.TryTake();

    /// <summary>Counts work for the client's address; a message is the unit.</summary>
    public bool MayWork(int amount) =>
        address.Work.TryTake(amount, work, share: 1.0 / Math.Max(1, address.Connections));

    /// <summary>
    /// Completes when the next room request may be handled. The first few pass at once; a client that goes on is not
    /// refused but waits, so an honest one never notices.
    /// </summary>
    public async Task WaitForRequestAsync()
    {
        while (!requests.TryTake())
            await Task.Delay(RetryInterval, time);
        while (!MayWork(RequestWork))
            await Task.Delay(RetryInterval, time);
    }
}
