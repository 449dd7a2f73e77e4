namespace Marchwyn.Server.Rooms;

using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>Registers the services of the rooms.</summary>
internal static class RoomServices
{
    /// <summary>
    /// The key of the time source that the rooms' clocks follow, so that a test can play a match in no time.
    /// </summary>
    public const string Clock = "rooms";

    public static void AddRooms(this IServiceCollection services, TimeProvider roomTime)
    {
        services.AddKeyedSingleton(Clock, roomTime);
        services.AddSingleton<ThrottledLog>();
        services.AddSingleton<AddressLimits>();
        services.AddSingleton<SessionRegistry>();
        services.AddSingleton<Challenges>();
        services.AddSingleton<SendBacklog>();
        services.AddSingleton<GatewayLinks>();
        services.AddSingleton<ClusterGateway>();
        services.AddSingleton<FriendsCodes>();
        services.AddSingleton<Matchmaker>();
        services.AddSingleton<HostedRooms>();
        services.AddHostedService(provider => provider.GetRequiredService<HostedRooms>());
        services.AddHostedService(provider => provider.GetRequiredService<SendBacklog>());
        services.AddHostedService<RoomListSender>();
        services.AddHostedService<UdpServer>();
    }
}
