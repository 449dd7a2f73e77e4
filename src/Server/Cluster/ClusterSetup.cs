namespace Marchwyn.Server.Cluster;

using System.Net;
using System.Net.Sockets;
using Marchwyn.Rooms.Protocol;
using Orleans.Configuration;

/// <summary>How the servers find each other: through Redis, or not at all when one is alone.</summary>
internal static class ClusterSetup
{
    private const string Name = "marchwyn";

    public static void Configure(ISiloBuilder silo, ServerSettings settings)
    {
        silo.Configure<ClusterOptions>(cluster => (cluster.ClusterId, cluster.ServiceId) = (Name, Name));
        // it remembers where rooms were, also those that are long over
        silo.Configure<GrainDirectoryOptions>(directory => directory.CacheSize = 10_000);
        if (settings.Redis.Length == 0)
            StandAlone(silo);
        else
            Join(silo, settings);
    }

    /// <summary>Nobody else ever calls a lone server, so it keeps to this machine and takes any free port.</summary>
    private static void StandAlone(ISiloBuilder silo)
    {
        const int NameOnly = 11111;
        // it complains at every end that nobody takes over from it
        silo.Services.AddLogging(logging => logging.AddFilter("Orleans.Runtime.MembershipService", LogLevel.Error));
        silo.UseDevelopmentClustering(new IPEndPoint(IPAddress.Loopback, NameOnly));
        silo.Configure<EndpointOptions>(endpoint =>
        {
            endpoint.AdvertisedIPAddress = IPAddress.Loopback;
            endpoint.SiloPort = NameOnly;
            endpoint.GatewayPort = 0;
            endpoint.SiloListeningEndpoint = new IPEndPoint(IPAddress.Loopback, 0);
        });
    }

    private static void Join(ISiloBuilder silo, ServerSettings settings)
    {
        silo.UseRedisClustering(settings.Redis);
        silo.Configure<EndpointOptions>(endpoint =>
        {
            endpoint.SiloPort = settings.ClusterPort > 0 ? settings.ClusterPort : FreePort();
            endpoint.GatewayPort = 0;
            if (settings.Address.Length > 0)
                endpoint.AdvertisedIPAddress = IPAddress.Parse(settings.Address);
        });
        // as long as a silent client has; a fallen server's players are told within it
        silo.Configure<SiloMessagingOptions>(messaging =>
            messaging.ResponseTimeout = TimeSpan.FromMilliseconds(Transport.SilenceMilliseconds)
        );
    }

    private static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Any, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
