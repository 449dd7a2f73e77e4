namespace Marchwyn.Rooms.Client;

using System.Net;
using System.Net.Sockets;

/// <summary>Stands between a client and its server and treats their packets as the conditions say.</summary>
internal sealed class PacketRelay : IDisposable
{
    private const int LargestPacket = 2048;

    private readonly NetworkConditions conditions;
    private readonly IPEndPoint server;
    private readonly Socket inner = Open(IPAddress.Loopback);
    private readonly Socket outer = Open(IPAddress.Any);
    private volatile EndPoint? client;
    private volatile bool isDisposed;

    public PacketRelay(NetworkConditions conditions, IPEndPoint server)
    {
        this.conditions = conditions;
        this.server = server;
        _ = RelayAsync(inner, outer);
        _ = RelayAsync(outer, inner);
    }

    /// <summary>Where the client connects in place of the server.</summary>
    public IPEndPoint Address => (IPEndPoint)inner.LocalEndPoint!; // the socket is bound

    public void Dispose()
    {
        isDisposed = true;
        inner.Dispose();
        outer.Dispose();
    }

    private async Task RelayAsync(Socket from, Socket to)
    {
        var buffer = new byte[LargestPacket];
        var random = new Random();
        while (!isDisposed)
        {
            try
            {
                var received = await from.ReceiveFromAsync(buffer, new IPEndPoint(IPAddress.Any, 0))
                    .ConfigureAwait(false);
                if (from == inner)
                    client = received.RemoteEndPoint;
                if (conditions.Delay(random) is { } delay)
                    _ = PassAsync(to, buffer.AsSpan(0, received.ReceivedBytes).ToArray(), delay);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // the client has gone, or a packet before this one found nobody: the loop sees which
            }
        }
    }

    private async Task PassAsync(Socket to, byte[] packet, int delay)
    {
        if (delay > 0)
            await Task.Delay(delay).ConfigureAwait(false);
        if ((to == outer ? server : client) is not { } receiver || isDisposed)
            return;
        try
        {
            await to.SendToAsync(packet, receiver).ConfigureAwait(false);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // lost, as packets are
        }
    }

    private static Socket Open(IPAddress address)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(address, 0));
        return socket;
    }
}
