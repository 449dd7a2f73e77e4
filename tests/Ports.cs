namespace Marchwyn.Tests;

using System.Net;
using System.Net.Sockets;

internal static class Ports
{
    /// <summary>
    /// A local port that is free for both TCP and UDP. It is below the ephemeral range, where another program could be
    /// assigned it before the server binds it.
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
