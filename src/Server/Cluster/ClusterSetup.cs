namespace Marchwyn.Server.Cluster;

using System.Net;
using System.Net.Sockets;
using Marchwyn.Rooms.Protocol;
using Orleans.Configuration;

/// <summary>Configures Orleans: clustering through Redis, or a single standalone server.</summary>
internal static class ClusterSetup
{
    private const string Name = "marchwyn";

    public static void Configure(ISiloBuilder silo, ServerSettings settings)
    {
        silo.Configure<ClusterOptions>(cluster => (cluster.ClusterId, cluster.ServiceId) = (Name, Name));
        // the directory cache also keeps rooms that have long ended
        silo.Configure<GrainDirectoryOptions>(directory => directory.CacheSize = 10_000);
        if (settings.Redis.Length == 0)
            ConfigureStandalone(silo);
        else
            ConfigureRedis(silo, settings);
    }

    /// <summary>A standalone server is never called from outside, so it listens on any free loopback port.</summary>
    private static void ConfigureStandalone(ISiloBuilder silo)
    {
        const int NominalPort = 11111;
        // Orleans warns at every shutdown that no other silo takes over
        silo.Services.AddLogging(logging => logging.AddFilter("Orleans.Runtime.MembershipService", LogLevel.Error));
        silo.UseDevelopmentClustering(new IPEndPoint(IPAddress.Loopback, NominalPort));
        silo.Configure<EndpointOptions>(endpoint =>
        {
            endpoint.AdvertisedIPAddress = IPAddress.Loopback;
            endpoint.SiloPort = NominalPort;
            endpoint.GatewayPort = 0;
            endpoint.SiloListeningEndpoint = new IPEndPoint(IPAddress.Loopback, 0);
        });
    }

    private static void ConfigureRedis(ISiloBuilder silo, ServerSettings settings)
    {
        silo.UseRedisClustering(settings.Redis);
        silo.Configure<EndpointOptions>(endpoint =>
        {
            endpoint.SiloPort = settings.ClusterPort > 0 ? settings.ClusterPort : FindFreePort();
            endpoint.GatewayPort = 0;
            if (settings.Address.Length > 0)
                endpoint.AdvertisedIPAddress = IPAddress.Parse(settings.Address);
        });
        // the same timeout as for a silent client, so the players of a failed server are notified within it
        silo.Configure<SiloMessagingOptions>(messaging =>
            messaging.ResponseTimeout = TimeSpan.FromMilliseconds(Transport.TimeoutMilliseconds)
        );
    }

    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Any, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
