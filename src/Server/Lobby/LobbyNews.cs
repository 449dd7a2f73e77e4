namespace Marchwyn.Server.Lobby;

using Marchwyn.Server.Rooms;

/// <summary>Sends the list of rooms to the clients in the lobbies, when it has changed.</summary>
internal sealed class LobbyNews(IGrainFactory grains, Sessions sessions, QuietLog log, TimeProvider time)
    : BackgroundService
{
    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(2);

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(Interval, time);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            foreach (var lobby in sessions.All.Where(session => session.IsInLobby).GroupBy(session => session.Lobby))
            {
                try
                {
                    await TellAsync(lobby.Key, [.. lobby]);
                }
                catch (Exception fault) when (!stoppingToken.IsCancellationRequested)
                {
                    log.Write($"lobby {lobby.Key}: {fault.Message}");
                }
            }
        }
    }

    private async Task TellAsync(string lobby, Session[] readers)
    {
        // everybody is asked for with the oldest state that one of them knows
        if (await grains.GetGrain<ILobbyGrain>(lobby).List(readers.Min(reader => reader.KnownRooms)) is not { } list)
            return;
        foreach (var reader in readers.Where(reader => reader.KnownRooms != list.Number && reader.IsInLobby))
        {
            reader.KnownRooms = list.Number;
            reader.Send(list.Message, isReliable: true);
        }
    }
}
