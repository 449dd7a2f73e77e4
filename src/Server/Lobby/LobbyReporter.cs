namespace Marchwyn.Server.Lobby;

/// <summary>
/// Sends one room's reports to its lobby, one at a time. Of those that come meanwhile only the latest is kept, so a
/// room that changes quickly, or a lobby that is slow to answer, queues nothing.
/// </summary>
internal sealed class LobbyReporter(Func<RoomReport, Task> send)
{
    private readonly Lock sync = new();
    private RoomReport? pending;
    private bool isSending;

    public void Submit(RoomReport report)
    {
        lock (sync)
        {
            pending = report;
            if (isSending)
                return;
            isSending = true;
        }

        // off the caller's thread, which holds the room's lock and may be a grain's
        _ = Task.Run(SendPendingAsync);
    }

    private async Task SendPendingAsync()
    {
        while (TakePending() is { } report)
            await send(report).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }

    private RoomReport? TakePending()
    {
        lock (sync)
        {
            var report = pending;
            pending = null;
            isSending = report != null;
            return report;
        }
    }
}
