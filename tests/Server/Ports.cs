/*
 * Binds a loopback listener to port 0, so the system picks a free TCP port, and returns its
 * number.
 */
namespace Marchwyn.Tests.Server;

using System.Net;
using System.Net.Sockets;

internal static class Ports
{
    /// <summary>A port on which nobody listens.</summary>
    public static int Free()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
