namespace Marchwyn.Server;

using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

/// <summary>Listens for HTTP connections, and limits them.</summary>
internal static class HttpConnections
{
    /// <summary>What the server opens besides: its assemblies, its database, the sockets of its cluster.</summary>
    private const int OtherFiles = 400;

    /// <summary>
    /// What the system and the web server each keep of a client's requests, and of the answers until he reads them. Left to
    /// themselves, they would keep megabytes for everybody who goes on asking and reads nothing.
    /// </summary>
    private const int BufferBytes = 16 * 1024;

    public static void Use(WebApplicationBuilder builder, ServerSettings settings)
    {
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            LimitWaiting(kestrel.Limits);
            Listen(kestrel, settings);
        });
        builder.Services.Configure<SocketTransportOptions>(sockets =>
        {
            sockets.CreateBoundListenSocket = CreateSocket;
            sockets.MaxReadBufferSize = sockets.MaxWriteBufferSize = BufferBytes;
        });
        builder.Services.AddSingleton<SocketTransportFactory>();
        builder.Services.AddSingleton<IConnectionListenerFactory>(services =>
            Create(
                services.GetRequiredService<SocketTransportFactory>(),
                settings.Limits,
                services.GetRequiredService<Refusals>()
            )
        );
    }

    private static void Listen(KestrelServerOptions kestrel, ServerSettings settings)
    {
        if (settings.Address.Length > 0)
            kestrel.Listen(IPAddress.Parse(settings.Address), settings.Port);
        else if (settings.Embedded)
            kestrel.ListenLocalhost(settings.Port);
        else
            kestrel.ListenAnyIP(settings.Port);
    }

    private static Socket CreateSocket(EndPoint endPoint)
    {
        var socket = SocketTransportOptions.CreateDefaultBoundListenSocket(endPoint);
        // the accepted ones inherit it
        socket.SendBufferSize = socket.ReceiveBufferSize = BufferBytes;
        return socket;
    }

    private static LimitedConnections Create(IConnectionListenerFactory sockets, ServerLimits limits, Refusals refusals)
    {
        int count = (int)Math.Clamp(CountAllowedFiles() - OtherFiles, 50, (2 * limits.Players) + 100);
        return new(
            sockets,
            count,
            address => GetShare(address, count, limits),
            address => refusals.Report(address, "too many connections are open")
        );
    }

    /// <summary>
    /// Ends connections that only wait, requests that never get complete, and answers that nobody reads.
    /// </summary>
    private static void LimitWaiting(KestrelServerLimits limits)
    {
        limits.KeepAliveTimeout = TimeSpan.FromSeconds(30);
        // a request is a packet or a few, and takes so long on no network
        limits.RequestHeadersTimeout = TimeSpan.FromSeconds(10);
        limits.MinRequestBodyDataRate = new MinDataRate(bytesPerSecond: 1_000, TimeSpan.FromSeconds(10));
        // a long answer to a phone at the edge of its network
        limits.MinResponseDataRate = new MinDataRate(bytesPerSecond: 1_000, TimeSpan.FromSeconds(10));
    }

    /// <summary>Behind a proxy on this machine, all players have the address of loopback.</summary>
    private static int GetShare(IPAddress address, int count, ServerLimits limits) =>
        IPAddress.IsLoopback(address) ? count * 3 / 4 : Math.Min(2 * limits.PlayersPerAddress, count / 4);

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
}
