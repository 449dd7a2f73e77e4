namespace Marchwyn.Server.Backend.Api;

using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Backend.Leagues;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http.Features;

/// <summary>Answers everything below <see cref="UrlPath"/>. It routes by itself, because it must never say 404.</summary>
internal sealed class BackendApi(
    BackendDatabase database,
    Accounts accounts,
    LeagueService leagues,
    Friendships friendships,
    Gifts gifts,
    Competitions competitions,
    RequestLimits limits,
    [FromKeyedServices(BackendSetup.Clock)] TimeProvider time,
    ThrottledLog log
)
{
    public const string UrlPath = "/marchwyn/api";

    private static readonly object Nothing = new();

    public async Task AnswerAsync(HttpContext http)
    {
        object reply;
        try
        {
            limits.CountRequest(http.Connection.RemoteIpAddress);
            var form = await RequestForm.ReadAsync(http.Request);
            object data = await limits.TakeTurnAsync(http, () => RouteAsync(http, form));
            reply = new { data, time = time.GetUtcNow().ToUnixTimeSeconds() };
        }
        catch (Exception exception)
            when (exception is ConnectionResetException
                || (exception is BadHttpRequestException && http.RequestAborted.IsCancellationRequested)
            )
        {
            // unless told so, the web server would try to read the rest, and log that it can't
            http.Abort();
            throw;
        }
        catch (Exception) when (http.RequestAborted.IsCancellationRequested)
        {
            // its sender has hung up: nobody waits for the answer
            return;
        }
        catch (Exception exception)
        {
            var refusal = ToRefusal(exception);
            http.Response.StatusCode = refusal.StatusCode;
            reply = new { message = new { error = refusal.Message } };
        }
        await http.Response.WriteAsJsonAsync(reply);
    }

    private static async Task<object> WithoutData(Task work)
    {
        await work;
        return Nothing;
    }

    // from the raw path: the parsed one is partly decoded, and a name may contain "/" and "%"
    private static string[] GetSegments(HttpContext http) =>
        [
            .. http
                .Features.GetRequiredFeature<IHttpRequestFeature>()
                .RawTarget.Split('?')[0]
                .Split('/', StringSplitOptions.RemoveEmptyEntries)
                .Skip(UrlPath.Count('/'))
                .Select(segment => Uri.UnescapeDataString(segment)),
        ];

    private RefusalException ToRefusal(Exception exception)
    {
        if (exception is RefusalException refusal)
            return refusal;
        // the web server reports a part of absurd length as an overflow
        if (exception is BadHttpRequestException or IOException { InnerException: OverflowException })
            return new("the request is malformed");
        log.Write(
            $"backend: {(BackendDatabase.IsFailure(exception) ? exception.GetBaseException().Message : exception)}"
        );
        return new("the backend is not available", StatusCodes.Status503ServiceUnavailable);
    }

    private async Task<object> RouteAsync(HttpContext http, RequestForm form)
    {
        var request = http.Request;
        string[] path = GetSegments(http);
        switch (request.Method, path)
        {
            case ("POST", ["users"]):
                limits.CountRegistration(http.Connection.RemoteIpAddress);
                return await database.RunAsync(db => accounts.RegisterAsync(db, form));
            case ("GET", ["users"]):
                return await database.RunAsync(db => Accounts.SearchAsync(db, request.Query["name"].ToString()));
            case ("GET", ["config"]):
                return new { values = Nothing };

            // a transaction is never a gift: the game has paid itself
            case ("POST", ["transactions"] or ["invites", _] or ["pushes"]):
                return Nothing;
        }

        var action = FindPlayerAction(request, path, form) ?? throw new RefusalException("there is no such request");
        return await database.RunAsync(async db =>
            await action(db, await Accounts.AuthenticateAsync(db, request.Headers["auth-key"].ToString()))
        );
    }

    /// <summary>The requests that need a key. The key alone says who acts, never an id in the path or the form.</summary>
    private Func<BackendContext, Account, Task<object>>? FindPlayerAction(
        HttpRequest request,
        string[] path,
        RequestForm form
    ) =>
        (request.Method, path) switch
        {
            ("PUT", ["user"]) => (db, player) => accounts.UpdateAsync(db, player, form),
            ("PUT", ["score"]) => (db, player) => WithoutData(leagues.BookAsync(db, player, form)),
            ("GET", ["league"]) => (db, player) => leagues.DescribeAsync(db, player, GetSaved(request)),
            ("GET", ["offer", "list"]) => (db, player) => gifts.HandOverAsync(db, player, GetSaved(request)),
            ("POST", ["competitions"]) => (db, player) => WithoutData(competitions.EnterAsync(db, player, form)),
            ("POST", ["users", var who, "friendships"]) => (db, player) =>
                WithoutData(friendships.AskAsync(db, player, who)),
            ("PUT", ["friendships", var id]) => (db, player) =>
                WithoutData(friendships.AcceptAsync(db, player, id, form)),
            ("DELETE", ["friendships", var id]) => (db, player) => WithoutData(friendships.EndAsync(db, player, id)),
            ("GET", ["users", var id, "friendships"]) => (db, player) =>
                Friendships.ListAsync(db, RequireOwn(player, id)),
            ("PUT", ["users", var id, "device"]) => (_, player) => WithoutData(Task.FromResult(RequireOwn(player, id))),
            _ => null,
        };

    /// <summary>The ids of what was sent before and is now on the game's disk.</summary>
    private static HashSet<int> GetSaved(HttpRequest request) =>
        [.. request.Query["saved"].ToString().Split(',').Select(RequestForm.ParseId).OfType<int>()];

    private static Account RequireOwn(Account player, string id) =>
        RequestForm.ParseId(id) == player.Id ? player : throw new RefusalException("this is another player's record");
}
