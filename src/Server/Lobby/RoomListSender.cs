/*
 * Every two seconds, collects the waiting sessions, fetches the list once per lobby and sends the
 * same bytes to the whole group. The flag on the session serves as the queue: it is cleared only
 * after the fetch, so a failed call leaves the request standing for a later tick.
 */
namespace Marchwyn.Server.Lobby;

using Marchwyn.Server.Rooms;

/// <summary>Sends the room list to the clients that have asked for it, all those of a lobby at once.</summary>
internal sealed class RoomListSender(
    IGrainFactory grains,
    SessionRegistry sessions,
    ThrottledLog log,
    TimeProvider time
) : BackgroundService
{
    /// <summary>In messages; a list may be 40 KB long.</summary>
    private const int ListWork = 100;

    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(2);

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(Interval, time);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            // MayWork comes last, so it is asked only about sessions that pass the other two
            // checks. The query is lazy: GroupBy runs it once per tick, through all sessions,
            // before the first grain call.
            var waiting = sessions.All.Where(session =>
                session.WantsRoomList && session.IsInLobby && session.MayWork(ListWork)
            );
            foreach (var lobby in waiting.GroupBy(session => session.Lobby))
            {
                try
                {
                    byte[] list = await grains.GetGrain<ILobbyGrain>(lobby.Key).GetRoomList();
                    foreach (var session in lobby)
                    {
                        session.WantsRoomList = false;
                        session.Send(list, isReliable: true);
                    }
                }
                catch (Exception exception) when (!stoppingToken.IsCancellationRequested)
                {
                    log.Write($"lobby {lobby.Key}: {exception.Message}");
                }
            }
        }
    }
}
