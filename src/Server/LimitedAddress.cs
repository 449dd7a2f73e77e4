namespace Marchwyn.Server;

using System.Net;
using System.Net.Sockets;

/// <summary>What the limits for each address count as one address.</summary>
internal static class LimitedAddress
{
    private const int NetworkBytes = 6;

    /// <summary>
    /// An IPv6 address stands for the largest network that one customer gets (/48). Many homes have 256 smaller ones
    /// (/64), from which one person could fill the server.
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
