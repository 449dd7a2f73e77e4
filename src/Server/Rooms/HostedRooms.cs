namespace Marchwyn.Server.Rooms;

using System.Collections.Concurrent;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Lobby;

/// <summary>The rooms of this server. Tells the lobbies of them, and once more now and then, in case a lobby began anew.</summary>
internal sealed class HostedRooms(IGrainFactory grains, GateLinks links, ServerSettings settings, TimeProvider time)
    : BackgroundService
{
    public static readonly TimeSpan ReportInterval = TimeSpan.FromSeconds(10);

    private readonly ConcurrentDictionary<HostedRoom, LobbyReporter> rooms = [];

    public int Count => rooms.Count;

    /// <summary>A new room, or none when the server has too many. The lobby knows it before its founder does, so others find it at once.</summary>
    public async Task<HostedRoom?> CreateAsync(RoomEntry founder)
    {
        if (rooms.Count >= settings.Limits.Rooms)
            return null;
        var room = new HostedRoom(founder.Name, founder.ReadOptions(), settings.Limits.Room, time, Tell);
        rooms[room] = new LobbyReporter(report => TellAsync(founder, report));
        await TellAsync(founder, new RoomReport(founder.Name, 1, founder.Options, time.GetUtcNow().UtcTicks));
        return room;
    }

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(ReportInterval, time);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            foreach (var room in rooms.Keys)
                Tell(room);
            links.Probe();
        }
    }

    private void Tell(HostedRoom room)
    {
        if (!rooms.TryGetValue(room, out var reporter))
            return;
        if (room.IsOver)
            rooms.TryRemove(room, out _);
        reporter.Submit(room.Report());
    }

    private async Task TellAsync(RoomEntry founder, RoomReport report)
    {
        try
        {
            await grains.GetGrain<ILobbyGrain>(founder.Lobby).Report(report);
            if (report.PlayerCount == 0)
                await grains.GetGrain<IRoomGrain>(founder.Key).Close();
        }
        catch (Exception)
        {
            // its server has fallen; the next report finds it elsewhere
        }
    }
}
