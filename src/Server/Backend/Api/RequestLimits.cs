namespace Marchwyn.Server.Backend.Api;

using System.Net;
using Marchwyn.Rooms.Rules;

/// <summary>Refuses an address that sends too many requests or registrations, and tells the host.</summary>
internal sealed class RequestLimits(AddressLimits limits, Refusals refusals)
{
    public void CountRequest(IPAddress? address) => Require(TryCountRequest(address));

    public void CountRegistration(IPAddress? address) =>
        Require(TryCount(limits.For(address).Registrations, address, "limits:registrationsPerHour"));

    public Task<T> TakeTurnAsync<T>(HttpContext http, Func<Task<T>> work) =>
        limits.For(http.Connection.RemoteIpAddress).DatabaseWork.TakeAsync(work, http.RequestAborted);

    /// <summary>False when the address has sent too many.</summary>
    public bool TryCountRequest(IPAddress? address) =>
        TryCount(limits.For(address).Requests, address, "limits:requestsPerMinute");

    private static void Require(bool isAllowed)
    {
        if (!isAllowed)
            throw new RefusalException("too many requests", StatusCodes.Status429TooManyRequests);
    }

    private bool TryCount(RateLimiter limiter, IPAddress? address, string limit)
    {
        bool isAllowed = limiter.TryTake();
        if (!isAllowed && address != null)
            refusals.Report(address, $"{limit} is reached");
        return isAllowed;
    }
}
