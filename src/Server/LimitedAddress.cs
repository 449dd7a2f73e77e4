namespace Marchwyn.Server;

using System.Net;
using System.Net.Sockets;

/// <summary>What the limits for each address count as one address.</summary>
internal static class LimitedAddress
{
    private const int NetworkBytes = 8;

    /// <summary>
    /// An IPv6 address stands for its network (/64): every home has a whole one, and could send each request from a new
    /// address.
    /// </summary>
    public static IPAddress Of(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6 || IPAddress.IsLoopback(address))
            return address;
        byte[] bytes = address.GetAddressBytes();
        bytes.AsSpan(NetworkBytes).Clear();
        return new IPAddress(bytes);
    }
}
