namespace Marchwyn.Server;

using System.Net;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

/// <summary>
/// Bounds the HTTP connections, in total and for each address. Every connection is an open file, and a process that can
/// open no more ends at once. So a surplus connection is closed before the next one is accepted.
/// </summary>
internal sealed class HttpConnections(SocketTransportFactory sockets, ServerSettings settings)
    : IConnectionListenerFactory
{
    /// <summary>What the server opens besides: its assemblies, its database, the sockets of its cluster.</summary>
    private const int OtherFiles = 400;

    private readonly AddressCounts counts = new();
    private readonly int maxConnections = (int)
        Math.Clamp(CountAllowedFiles() - OtherFiles, 50, (2 * settings.Limits.Players) + 100);
    private int total;

    /// <summary>Ends connections that only wait, and requests that never get complete.</summary>
    public static void LimitWaiting(KestrelServerLimits limits)
    {
        limits.KeepAliveTimeout = TimeSpan.FromSeconds(30);
        // a request is a packet or a few, and takes so long on no network
        limits.RequestHeadersTimeout = TimeSpan.FromSeconds(10);
        limits.MinRequestBodyDataRate = new MinDataRate(bytesPerSecond: 1_000, TimeSpan.FromSeconds(10));
    }

    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancellationToken) =>
        new Listener(this, await sockets.BindAsync(endpoint, cancellationToken));

    private bool TryAdd(ConnectionContext connection)
    {
        var address = ((IPEndPoint)connection.RemoteEndPoint!).Address; // a TCP connection always has one
        bool isAccepted = counts.Add(address) <= GetShare(address) && Volatile.Read(ref total) < maxConnections;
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
            counts.Remove(address);
        return isAccepted;
    }

    /// <summary>Behind a proxy on this machine, all players have the address of loopback.</summary>
    private int GetShare(IPAddress address) =>
        IPAddress.IsLoopback(address)
            ? maxConnections * 3 / 4
            : Math.Min(2 * settings.Limits.PlayersPerAddress, maxConnections / 4);

    /// <summary>The process's limit of open files, which the runtime has raised as far as it may.</summary>
    private static long CountAllowedFiles()
    {
        if (OperatingSystem.IsWindows())
            return long.MaxValue;
        int openFiles = OperatingSystem.IsMacOS() ? 8 : 7;
        return GetLimit(openFiles, out var limit) == 0 ? (long)Math.Min(limit.Current, long.MaxValue) : long.MaxValue;
    }

    [DllImport("libc", EntryPoint = "getrlimit")]
    private static extern int GetLimit(int resource, out ResourceLimit limit);

    private readonly record struct ResourceLimit(ulong Current, ulong Highest);

    private sealed class Listener(HttpConnections connections, IConnectionListener sockets) : IConnectionListener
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
