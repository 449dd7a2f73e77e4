namespace Marchwyn.Server.Rooms;

using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>Everything that the rooms need.</summary>
internal static class RoomServices
{
    public static void AddRooms(this IServiceCollection services)
    {
        services.AddSingleton<QuietLog>();
        services.AddSingleton<Sessions>();
        services.AddSingleton<Challenges>();
        services.AddSingleton<GateLinks>();
        services.AddSingleton<ClusterGate>();
        services.AddSingleton<Matchmaker>();
        services.AddSingleton<HostedRooms>();
        services.AddHostedService(provider => provider.GetRequiredService<HostedRooms>());
        services.AddHostedService<LobbyNews>();
        services.AddHostedService<ClientGate>();
    }
}
