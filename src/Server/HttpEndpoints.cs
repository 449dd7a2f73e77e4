namespace Marchwyn.Server;

using Marchwyn.Server.Backend;
using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;

/// <summary>
/// The server's HTTP endpoints. Every response carries the "date" header, which the game uses as its clock.
/// </summary>
internal static class HttpEndpoints
{
    /// <summary>By this beginning of the answer a game knows its server from any other program.</summary>
    internal const string Greeting = "Marchwyn";

    private static readonly string[] GetAndHead = [HttpMethods.Get, HttpMethods.Head];

    public static void MapEndpoints(this WebApplication server)
    {
        server.Use(TellTime);
        server.Use(RefuseWebPages);
        var idleShutdown = server.Services.GetRequiredService<IdleShutdown>();
        server.Use(
            async (context, next) =>
            {
                // games that only look whether this server is for them must not keep it running
                if (context.Request.Path == "/")
                {
                    await next(context);
                    return;
                }
                idleShutdown.AddClient();
                try
                {
                    await next(context);
                }
                finally
                {
                    idleShutdown.RemoveClient();
                }
            }
        );

        server.MapBackend();
        if (server.Services.GetRequiredService<ServerSettings>() is { Embedded: true } settings)
        {
            server.MapMethods("/", GetAndHead, () => ServerSearch.Greet(settings.Games));
            server.MapGet(LocalServer.KeepAlivePath, KeepAliveAsync);
        }
        else
            server.MapMethods("/", GetAndHead, (ServerStatus status) => status.ReportAsync());
        server.MapGet(TuningFile.UrlPath, SendTuning);
    }

    /// <summary>
    /// The web server's own date is up to a second old. A game that asks as soon as its computer wakes would be told when
    /// it fell asleep.
    /// </summary>
    private static Task TellTime(HttpContext http, RequestDelegate next)
    {
        http.Response.Headers.Date = $"{TimeProvider.System.GetUtcNow():R}";
        return next(http);
    }

    /// <summary>
    /// A web page may send requests to any server that its visitor's machine can reach, also to the one of his game.
    /// Browsers name its origin, or for an image or a frame only what it is for. Games never send either.
    /// </summary>
    private static Task RefuseWebPages(HttpContext http, RequestDelegate next)
    {
        var headers = http.Request.Headers;
        // a host may look at his server's status in a browser
        if (headers.Origin.Count == 0 && headers["Sec-Fetch-Dest"].ToString() is "" or "document")
            return next(http);
        http.Response.StatusCode = StatusCodes.Status400BadRequest;
        return http.Response.WriteAsync("web pages have no access");
    }

    private static IResult SendTuning(HttpContext http, TuningFile tuning, RequestLimits limits) =>
        limits.TryCountRequest(http.Connection.RemoteIpAddress)
            ? Results.Bytes(tuning.Json, "application/json")
            : Results.StatusCode(StatusCodes.Status429TooManyRequests);

    /// <summary>
    /// A response that never ends: a game counts as a client for as long as it keeps the request open. Only an embedded
    /// server has it, which nobody else can reach.
    /// </summary>
    private static async Task KeepAliveAsync(
        HttpContext context,
        IHostApplicationLifetime lifetime,
        IdleShutdown idleShutdown,
        BackendDatabase database
    )
    {
        if (idleShutdown.IsEnding)
        {
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            return;
        }
        database.AddGame();
        try
        {
            await context.Response.StartAsync();
            await context.Response.Body.FlushAsync();
            using var end = CancellationTokenSource.CreateLinkedTokenSource(
                context.RequestAborted,
                lifetime.ApplicationStopping
            );
            await Task.Delay(Timeout.Infinite, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        finally
        {
            database.RemoveGame();
        }
    }
}
