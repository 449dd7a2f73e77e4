namespace Marchwyn.Server.Backend.Api;

using System.Net;
using System.Threading.RateLimiting;

/// <summary>Bounds the requests and registrations of each address; loopback has no limit.</summary>
internal sealed class AddressLimits(ServerSettings settings, Refusals refusals) : IDisposable
{
    private readonly PartitionedRateLimiter<IPAddress> requests = Create(
        settings.Limits.RequestsPerMinute,
        TimeSpan.FromMinutes(1)
    );
    private readonly PartitionedRateLimiter<IPAddress> registrations = Create(
        settings.Limits.RegistrationsPerHour,
        TimeSpan.FromHours(1)
    );

    public void CountRequest(IPAddress? address) => Require(TryCountRequest(address));

    public void CountRegistration(IPAddress? address) =>
        Require(TryCount(registrations, address, "limits:registrationsPerHour"));

    /// <summary>False when the address has sent too many.</summary>
    public bool TryCountRequest(IPAddress? address) => TryCount(requests, address, "limits:requestsPerMinute");

    public void Dispose()
    {
        requests.Dispose();
        registrations.Dispose();
    }

    private static PartitionedRateLimiter<IPAddress> Create(int count, TimeSpan period) =>
        PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
            RateLimitPartition.Get(address, _ => TokenBuckets.Create(count, period, count))
        );

    private static void Require(bool isAllowed)
    {
        if (!isAllowed)
            throw new RefusalException("too many requests", StatusCodes.Status429TooManyRequests);
    }

    private bool TryCount(PartitionedRateLimiter<IPAddress> limiter, IPAddress? address, string limit)
    {
        if (address == null || IPAddress.IsLoopback(address))
            return true;
        using var lease = limiter.AttemptAcquire(LimitedAddress.Of(address));
        if (!lease.IsAcquired)
            refusals.Report(address, $"{limit} is reached");
        return lease.IsAcquired;
    }
}
