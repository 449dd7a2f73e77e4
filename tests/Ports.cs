namespace Marchwyn.Tests;

using System.Net;
using System.Net.Sockets;

internal static class Ports
{
    /// <summary>
    /// A port of this machine that is free for web requests and for the rooms' packets. It lies below those that the system
    /// gives to anybody who asks for any, or it could be gone before the server opens it.
    /// </summary>
    public static int Free()
    {
        while (true)
        {
            int port = Random.Shared.Next(20_000, 32_000);
            try
            {
                using var listener = new TcpListener(IPAddress.Loopback, port);
                listener.Start();
                using var packets = new UdpClient(port);
                return port;
            }
            catch (SocketException)
            {
                // taken: try another one
            }
        }
    }
}
