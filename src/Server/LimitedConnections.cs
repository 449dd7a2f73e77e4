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
    /// <summary>A home, a school's computers that look at their leagues, or another server of the cluster has no more.</summary>
    private const int FewConnections = 8;

    private readonly Lock sync = new();
    private readonly Dictionary<IPAddress, HashSet<ConnectionContext>> open = [];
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
        var address = GetAddress(connection);
        ConnectionContext? surplus = null;
        bool isAccepted;
        lock (sync)
        {
            int own = open.GetValueOrDefault(address)?.Count ?? 0;
            if (total >= maxConnections)
                surplus = FindSurplus(own);
            isAccepted = own < getShare(address) && (total < maxConnections || surplus != null);
            if (isAccepted && surplus != null)
                Remove(surplus);
            if (isAccepted)
                Add(connection, address);
        }
        if (!isAccepted)
        {
            reportRefusal?.Invoke(address);
            return false;
        }
        surplus?.Abort();
        connection.ConnectionClosed.Register(() => Remove(connection));
        return true;
    }

    /// <summary>
    /// A connection of the address that has the most, which makes way for one that has few: a handful of strangers could
    /// otherwise hold all connections. Those of a proxy on this machine are its players'.
    /// </summary>
    private ConnectionContext? FindSurplus(int own)
    {
        var most = open.Where(static use => !IPAddress.IsLoopback(use.Key))
            .Select(static use => use.Value)
            .MaxBy(static connections => connections.Count);
        return most?.Count > own + FewConnections ? most.First() : null;
    }

    private void Add(ConnectionContext connection, IPAddress address)
    {
        if (!open.TryGetValue(address, out var connections))
            open[address] = connections = [];
        connections.Add(connection);
        total++;
    }

    private void Remove(ConnectionContext connection)
    {
        var address = GetAddress(connection);
        lock (sync)
        {
            if (!open.TryGetValue(address, out var connections) || !connections.Remove(connection))
                return;
            total--;
            if (connections.Count == 0)
                open.Remove(address);
        }
    }

    // a TCP connection always has one
    private static IPAddress GetAddress(ConnectionContext connection) =>
        LimitedAddress.Of(((IPEndPoint)connection.RemoteEndPoint!).Address);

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
