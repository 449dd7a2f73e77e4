namespace Marchwyn.Rooms.Client;

using System.Net;
using System.Net.Sockets;

/// <summary>
/// A local proxy between a client and its server that delays and drops packets according to
/// <see cref="NetworkConditions"/>.
/// </summary>
internal sealed class PacketRelay : IDisposable
{
    private const int MaxPacketSize = 2048;

    private readonly NetworkConditions conditions;
    private readonly IPEndPoint server;
    private readonly Socket clientSide = Open(IPAddress.Loopback);
    private readonly Socket serverSide = Open(IPAddress.Any);
    private volatile EndPoint? client;
    private volatile bool isDisposed;

    public PacketRelay(NetworkConditions conditions, IPEndPoint server)
    {
        this.conditions = conditions;
        this.server = server;
        _ = RelayAsync(clientSide, serverSide);
        _ = RelayAsync(serverSide, clientSide);
    }

    /// <summary>The address that the client connects to instead of the server's.</summary>
    public IPEndPoint Address => (IPEndPoint)clientSide.LocalEndPoint!; // the socket is bound

    public void Dispose()
    {
        isDisposed = true;
        clientSide.Dispose();
        serverSide.Dispose();
    }

    private async Task RelayAsync(Socket from, Socket to)
    {
        var buffer = new byte[MaxPacketSize];
        var random = new Random();
        while (!isDisposed)
        {
            try
            {
                var received = await from.ReceiveFromAsync(buffer, new IPEndPoint(IPAddress.Any, 0))
                    .ConfigureAwait(false);
                if (from == clientSide)
                    client = received.RemoteEndPoint;
                if (conditions.Delay(random) is { } delay)
                    _ = ForwardAsync(to, buffer.AsSpan(0, received.ReceivedBytes).ToArray(), delay);
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
            {
                // the relay was disposed, which ends the loop, or an earlier packet was undeliverable
            }
        }
    }

    private async Task ForwardAsync(Socket to, byte[] packet, int delay)
    {
        if (delay > 0)
            await Task.Delay(delay).ConfigureAwait(false);
        if ((to == serverSide ? server : client) is not { } receiver || isDisposed)
            return;
        try
        {
            await to.SendToAsync(packet, receiver).ConfigureAwait(false);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // counts as packet loss
        }
    }

    private static Socket Open(IPAddress address)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(address, 0));
        return socket;
    }
}
