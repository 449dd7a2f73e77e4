namespace Marchwyn.Server;

using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Lobby;
using Marchwyn.Server.Rooms;
using Microsoft.EntityFrameworkCore;

/// <summary>Tells a host's monitoring whether the server works. Everybody may ask, so it is checked once a second.</summary>
internal sealed class ServerStatus(
    BackendDatabase database,
    IGrainFactory grains,
    SessionRegistry sessions,
    HostedRooms rooms,
    TimeProvider time
)
{
    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan CheckTimeout = TimeSpan.FromSeconds(1);

    private readonly Lock sync = new();
    private Task<string>? check;
    private long checkedAt;

    public async Task<IResult> ReportAsync()
    {
        string status = await GetCheck();
        return Results.Text(
            $"{HttpEndpoints.Greeting}\nstatus: {status}\nplayers: {sessions.Count}\nrooms: {rooms.Count}\n",
            statusCode: status == "ok" ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable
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
            AnswersAsync(() => grains.GetGrain<ILobbyGrain>("status").GetRoomList())
        );
        return answers switch
        {
            [false, _] => "the database does not answer",
            [_, false] => "the lobby does not answer",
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
        catch (Exception)
        {
            return false;
        }
    }
}
