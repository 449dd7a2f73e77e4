namespace Marchwyn.Server.Rooms;

using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>Registers the services of the rooms.</summary>
internal static class RoomServices
{
    public static void AddRooms(this IServiceCollection services)
    {
        services.AddSingleton<ThrottledLog>();
        services.AddSingleton<SessionRegistry>();
        services.AddSingleton<Challenges>();
        services.AddSingleton<GatewayLinks>();
        services.AddSingleton<ClusterGateway>();
        services.AddSingleton<Matchmaker>();
        services.AddSingleton<HostedRooms>();
        services.AddHostedService(provider => provider.GetRequiredService<HostedRooms>());
        services.AddHostedService<RoomListBroadcaster>();
        services.AddHostedService<UdpServer>();
    }
}
