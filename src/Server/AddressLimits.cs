namespace Marchwyn.Server;

using System.Collections.Concurrent;
using System.Net;
using Marchwyn.Rooms.Rules;

/// <summary>
/// What each address may do. A connection, a user id and a message cost a stranger nothing, so whatever he can repeat is
/// counted here, and so is what the server does for him. On loopback everybody counts for himself.
/// </summary>
internal sealed class AddressLimits(ServerSettings settings, TimeProvider time)
{
    private const double AnswersPerSecond = 4_000;
    private const int AnswerSlots = 1_024;

    private static readonly TimeSpan CleaningInterval = TimeSpan.FromMinutes(1);

    private readonly ConcurrentDictionary<IPAddress, AddressUse> uses = [];
    private long cleanedAt = time.GetTimestamp();

    // The sender of a packet may be forged until he has answered a challenge, so nothing may be stored for each. By hash,
    // all of them share a few slots.
    private readonly RateLimiter answers = new(AnswersPerSecond, AnswersPerSecond, time);
    private readonly RecentUse[] answered = [.. Enumerable.Range(0, AnswerSlots).Select(_ => new RecentUse())];

    /// <param name="address">An address that has proved to be the client's own.</param>
    public AddressUse For(IPAddress? address)
    {
        if (address is null || (IPAddress.IsLoopback(address) && !settings.Limits.Loopback))
            return new AddressUse(settings.Limits, players: 1, time);
        if (time.GetElapsedTime(cleanedAt) > CleaningInterval)
            RemoveIdle();
        return uses.GetOrAdd(
            LimitedAddress.Of(address),
            _ => new AddressUse(settings.Limits, settings.Limits.PlayersPerAddress, time)
        );
    }

    /// <summary>Whether a packet from outside all connections is worth an answer.</summary>
    public bool MayAnswer(IPAddress sender)
    {
        int slot = (int)((uint)LimitedAddress.Of(sender).GetHashCode() % AnswerSlots);
        return answers.TryTake(1, answered[slot], share: 1.0 / AnswerSlots);
    }

    private void RemoveIdle()
    {
        cleanedAt = time.GetTimestamp();
        foreach (var use in uses)
        {
            if (use.Value.IsIdle)
                uses.TryRemove(use);
        }
    }
}
