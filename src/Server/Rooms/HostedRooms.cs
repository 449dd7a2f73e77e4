namespace Marchwyn.Server.Rooms;

using System.Collections.Concurrent;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>
/// The rooms on this server. Reports each to its lobby on every change, and periodically in case the lobby restarted.
/// </summary>
internal sealed class HostedRooms(
    IGrainFactory grains,
    GatewayLinks links,
    ServerSettings settings,
    TimeProvider time,
    [FromKeyedServices(RoomServices.Clock)] TimeProvider roomTime
) : BackgroundService
{
    public static readonly TimeSpan ReportInterval = TimeSpan.FromSeconds(10);

    private readonly ConcurrentDictionary<HostedRoom, LobbyReporter> rooms = [];

    public int Count => rooms.Count;

    /// <summary>
    /// Null when the server has too many rooms. The lobby learns of the room before its creator does, so others find it
    /// at once.
    /// </summary>
    public async Task<HostedRoom?> CreateAsync(EnterRequest creator)
    {
        if (rooms.Count >= settings.Limits.Rooms)
            return null;
        var room = new HostedRoom(creator.Name, creator.ReadOptions(), settings.Limits.Room, time, roomTime, Report);
        rooms[room] = new LobbyReporter(report => SendReportAsync(creator, room, report));
        await SendReportAsync(
            creator,
            room,
            new RoomReport(creator.Name, 1, creator.Options, time.GetUtcNow().UtcTicks)
        );
        return room;
    }

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(ReportInterval, time);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            foreach (var room in rooms.Keys)
                Report(room);
            links.SendHeartbeats();
        }
    }

    private void Report(HostedRoom room)
    {
        if (!rooms.TryGetValue(room, out var reporter))
            return;
        if (room.IsEnded)
            rooms.TryRemove(room, out _);
        reporter.Submit(room.CreateReport());
    }

    private async Task SendReportAsync(EnterRequest creator, HostedRoom room, RoomReport report)
    {
        // if the lobby's server has failed, the next report reaches the lobby on another one
        if (!room.IsNameless)
            await TryAsync(grains.GetGrain<ILobbyGrain>(creator.Lobby).Report(report));
        // with any call, the grain notices that it is no longer needed
        if (report.PlayerCount == 0)
            await TryAsync(grains.GetGrain<IRoomGrain>(creator.Key).Exists());
    }

    private static async Task TryAsync(Task call) => await call.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
}
