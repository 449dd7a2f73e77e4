namespace Marchwyn.Server;

using System.Net;
using Orleans.Configuration;

/// <summary>How the servers find each other: through Redis, or not at all when one is alone.</summary>
internal static class ClusterSetup
{
    private const string Name = "marchwyn";

    public static void Configure(ISiloBuilder silo, ServerSettings settings)
    {
        silo.Configure<ClusterOptions>(cluster => (cluster.ClusterId, cluster.ServiceId) = (Name, Name));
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
    }
}
