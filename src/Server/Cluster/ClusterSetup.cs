namespace Marchwyn.Server.Cluster;

using System.Net;
using System.Net.Sockets;
using Marchwyn.Rooms.Protocol;
using Microsoft.AspNetCore.Connections;
using Orleans.Configuration;

/// <summary>Configures Orleans: clustering through Redis, or a single standalone server.</summary>
internal static class ClusterSetup
{
    private const string Name = "marchwyn";

    public static void Configure(ISiloBuilder silo, ServerSettings settings)
    {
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
        SetName(silo, Name);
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
        RedisMembership.Use(silo, settings.Redis);
        silo.Services.AddHostedService<ClusterLog>();
        silo.Services.AddSingleton<IFatalErrorHandler, ClusterExclusion>();
        UseRecoveringDirectory(silo);
        silo.Configure<EndpointOptions>(endpoint =>
        {
            endpoint.SiloPort = settings.ClusterPort > 0 ? settings.ClusterPort : FindFreePort();
            endpoint.GatewayPort = 0;
        });
        silo.Configure<ClusterMembershipOptions>(membership =>
        {
            // a new server first waits until all others answer or are known to have failed
            membership.NumMissedTableIAmAliveLimit = 3;
            membership.IAmAliveTablePublishTimeout = TimeSpan.FromSeconds(settings.SilenceSeconds / 3);
            membership.TableRefreshTimeout = TimeSpan.FromSeconds(2);
            // a server that only hangs has four times as long for each of three probes
            membership.ProbeTimeout = TimeSpan.FromSeconds(1);
        });
        // the same timeout as for a silent client, so the players of a failed server are notified within it
        silo.Configure<SiloMessagingOptions>(messaging =>
            messaging.ResponseTimeout = TimeSpan.FromMilliseconds(Transport.TimeoutMilliseconds)
        );
        if (settings.ClusterCertificate.Length > 0)
            ConfigureNetwork(silo, settings);
        else
            ConfigureLoopback(silo);
    }

    /// <summary>
    /// The default directory loses its part of the rooms with each server that fails, also of rooms on other servers.
    /// </summary>
    private static void UseRecoveringDirectory(ISiloBuilder silo)
    {
#pragma warning disable ORLEANSEXP003 // its interface may still change
        silo.AddDistributedGrainDirectory();
#pragma warning restore ORLEANSEXP003
        // by default, no room could be opened for half a minute after a failure
        silo.Configure<GrainDirectoryOptions>(directory => directory.RangeLeaseDuration = TimeSpan.Zero);
    }

    private static void ConfigureNetwork(ISiloBuilder silo, ServerSettings settings)
    {
        SetName(silo, Name);
        ClusterCertificate.Use(silo, settings.ClusterCertificate);
        LimitConnections(silo.Services);
        string address = settings.ClusterAddress.Length > 0 ? settings.ClusterAddress : settings.Address;
        silo.Configure<EndpointOptions>(endpoint =>
        {
            if (address.Length > 0)
                endpoint.AdvertisedIPAddress = IPAddress.Parse(address);
            endpoint.SiloListeningEndpoint = new IPEndPoint(IPAddress.Any, endpoint.SiloPort);
        });
    }

    /// <summary>Another server needs two connections. Strangers have none, but may try.</summary>
    private static void LimitConnections(IServiceCollection services)
    {
        const int Total = 100;
        const int ForAddress = 20;
        var ports = services.Where(service =>
            service.IsKeyedService && service.ServiceType == typeof(IConnectionListenerFactory)
        );
        foreach (var port in ports.ToList())
        {
            services.Remove(port);
            services.AddKeyedSingleton<IConnectionListenerFactory>(
                port.ServiceKey,
                (provider, key) =>
                    new LimitedConnections(
                        (IConnectionListenerFactory)port.KeyedImplementationFactory!(provider, key), // Orleans has one
                        Total,
                        _ => ForAddress
                    )
            );
        }
    }

    /// <summary>
    /// Without a certificate, whoever reached the port would be a server. So each machine is a cluster of its own, also
    /// where several use the same Redis.
    /// </summary>
    private static void ConfigureLoopback(ISiloBuilder silo)
    {
        SetName(silo, $"{Name}-{Environment.MachineName}");
        silo.Configure<EndpointOptions>(endpoint => endpoint.AdvertisedIPAddress = IPAddress.Loopback);
    }

    private static void SetName(ISiloBuilder silo, string name) =>
        silo.Configure<ClusterOptions>(cluster => (cluster.ClusterId, cluster.ServiceId) = (name, Name));

    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Any, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
