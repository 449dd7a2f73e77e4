namespace Marchwyn.Server;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Lobby;
using Marchwyn.Server.Rooms;
using Microsoft.EntityFrameworkCore;

/// <summary>
/// Tells a host's monitoring whether the server works. Everybody may ask, and games in their menus do, but a check writes
/// to the disk.
/// </summary>
internal sealed class ServerStatus(
    BackendDatabase database,
    IGrainFactory grains,
    SessionRegistry sessions,
    HostedRooms rooms,
    Refusals refusals,
    ThrottledLog log,
    TimeProvider time
)
{
    /// <summary>By this beginning of the answer a game knows a server that somebody hosts.</summary>
    internal const string Greeting = $"{HttpEndpoints.Greeting}\nstatus: ";

    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(5);

    /// <summary>A machine that is only busy still works. Players wait as long.</summary>
    private static readonly TimeSpan CheckTimeout = TimeSpan.FromMilliseconds(Transport.TimeoutMilliseconds);

    /// <summary>After this time the answer is the last known status: games and monitoring don't wait for long.</summary>
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(1);

    private readonly Lock sync = new();
    private volatile string? status;
    private Task<string>? check;
    private long checkedAt;

    public async Task<IResult> ReportAsync()
    {
        var newest = GetCheck();
        if (status != null)
            await Task.WhenAny(newest, Task.Delay(AnswerTimeout, time));
        string current = status ?? await newest;
        return Results.Text(
            $"""
            {Greeting}{current}
            players: {sessions.Count}
            rooms: {rooms.Count}
            refused: {refusals.Count}

            """,
            statusCode: current == "ok" ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable
        );
    }

    private Task<string> GetCheck()
    {
        lock (sync)
        {
            if (check is null || (check.IsCompleted && time.GetElapsedTime(checkedAt) > CheckInterval))
                (check, checkedAt) = (CheckAsync(), time.GetTimestamp());
            return check;
        }
    }

    private async Task<string> CheckAsync()
    {
        bool[] answers = await Task.WhenAll(
            AnswersAsync(() => database.RunAsync(db => db.Players.AnyAsync())),
            AnswersAsync(database.TryWritingAsync),
            AnswersAsync(() => grains.GetGrain<ILobbyGrain>("status").GetRoomList())
        );
        return status = answers switch
        {
            [false, ..] => "the database does not answer",
            [_, false, _] => "the database can't save anything",
            [.., false] => "the lobby does not answer",
            _ => "ok",
        };
    }

    private async Task<bool> AnswersAsync(Func<Task> ask)
    {
        try
        {
            await Task.Run(ask).WaitAsync(CheckTimeout, time);
            return true;
        }
        catch (Exception exception)
        {
            log.Write($"status: {exception.GetBaseException().Message}");
            return false;
        }
    }
}
