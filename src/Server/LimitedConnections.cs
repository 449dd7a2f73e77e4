namespace Marchwyn.Server;

using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;

/// <summary>
/// Bounds the connections to a TCP port, in total and for each address. Every connection is an open file, and a process
/// that can open no more ends at once. So a surplus connection is closed before the next one is accepted.
/// </summary>
internal sealed class LimitedConnections(
    IConnectionListenerFactory sockets,
    int maxConnections,
    Func<IPAddress, int> getShare,
    Action<IPAddress>? reportRefusal = null
) : IConnectionListenerFactory
{
    private readonly AddressCounts counts = new();
    private int total;

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancellationToken)
    {
        try
        {
            return new Listener(this, await sockets.BindAsync(endpoint, cancellationToken));
        }
        catch (SocketException exception)
        {
            throw new ServerStartupException(
                exception.SocketErrorCode == SocketError.AddressNotAvailable
                    ? $"can't listen on {endpoint}: this machine does not have the address"
                    : $"can't listen on {endpoint}: {exception.Message}"
            );
        }
    }

    private bool TryAdd(ConnectionContext connection)
    {
        var address = ((IPEndPoint)connection.RemoteEndPoint!).Address; // a TCP connection always has one
        bool isAccepted = counts.Add(address) <= getShare(address) && Volatile.Read(ref total) < maxConnections;
        if (isAccepted)
        {
            Interlocked.Increment(ref total);
            connection.ConnectionClosed.Register(() =>
            {
                counts.Remove(address);
                Interlocked.Decrement(ref total);
            });
        }
        else
        {
            counts.Remove(address);
            reportRefusal?.Invoke(address);
        }
        return isAccepted;
    }

    private sealed class Listener(LimitedConnections connections, IConnectionListener sockets) : IConnectionListener
    {
        public EndPoint EndPoint => sockets.EndPoint;

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancellationToken)
        {
            while (await sockets.AcceptAsync(cancellationToken) is { } connection)
            {
                if (connections.TryAdd(connection))
                    return connection;
                connection.Abort();
                await connection.DisposeAsync();
            }
            return null;
        }

        public ValueTask UnbindAsync(CancellationToken cancellationToken) => sockets.UnbindAsync(cancellationToken);

        public ValueTask DisposeAsync() => sockets.DisposeAsync();
    }
}
