namespace Marchwyn.Tests.Game;

using System.Net;
using System.Net.Sockets;

internal static class Ports
{
    /// <summary>A port of this machine that is free for web requests and for the rooms' packets.</summary>
    public static int Free()
    {
        while (true)
        {
            using var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            int port = ((IPEndPoint)listener.LocalEndpoint).Port;
            try
            {
                using var packets = new UdpClient(port);
                return port;
            }
            catch (SocketException)
            {
                // taken for packets: try another one
            }
        }
    }
}
