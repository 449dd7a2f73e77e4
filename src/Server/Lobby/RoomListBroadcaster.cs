/*
 * Every two seconds, groups the sessions that are in a lobby by that lobby and asks each lobby's
 * grain once for its list. A null answer ends that lobby's turn without a send. Otherwise the
 * version stored on each session decides whether it gets the list.
 */
namespace Marchwyn.Server.Lobby;

using Marchwyn.Server.Rooms;

/// <summary>Sends the room list to the clients in each lobby when it has changed.</summary>
internal sealed class RoomListBroadcaster(
    IGrainFactory grains,
    SessionRegistry sessions,
    ThrottledLog log,
    TimeProvider time
) : BackgroundService
{
    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(2);

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        using var timer = new PeriodicTimer(Interval, time);
        while (await timer.WaitForNextTickAsync(stoppingToken))
        {
            foreach (var lobby in sessions.All.Where(session => session.IsInLobby).GroupBy(session => session.Lobby))
            {
                // Caught per lobby, so one that fails doesn't keep the rest from their lists; once
                // the server is stopping, the exception ends the loop instead.
                try
                {
                    await BroadcastAsync(lobby.Key, [.. lobby]);
                }
                catch (Exception exception) when (!stoppingToken.IsCancellationRequested)
                {
                    log.Write($"lobby {lobby.Key}: {exception.Message}");
                }
            }
        }
    }

    private async Task BroadcastAsync(string lobby, Session[] recipients)
    {
        // one call serves all recipients, with the oldest version that any of them has
        if (
            await grains
                .GetGrain<ILobbyGrain>(lobby)
                .GetRoomList(recipients.Min(recipient => recipient.RoomListVersion))
            is not { } list
        )
            return;
        // With recipients at versions 3, 5 and 5 and a list of version 5, only the first gets it.
        // IsInLobby is checked again because a client may have left during the grain call.
        foreach (
            var recipient in recipients.Where(recipient =>
                recipient.RoomListVersion != list.Version && recipient.IsInLobby
            )
        )
        {
            recipient.RoomListVersion = list.Version;
            recipient.Send(list.Message, isReliable: true);
        }
    }
}
