namespace Marchwyn.Server;

/// <summary>What the server answers over HTTP. Every answer carries the "date" header, which is the games' clock.</summary>
internal static class Requests
{
    public static void MapRequests(this WebApplication server)
    {
        var presence = server.Services.GetRequiredService<Presence>();
        server.Use(
            async (context, next) =>
            {
                presence.Enter();
                try
                {
                    await next(context);
                }
                finally
                {
                    presence.Leave();
                }
            }
        );

        server.MapGet("/", () => "Marchwyn");
        server.MapGet(LocalServer.StayAddress, StayAsync);
        server.MapGet(TuningFile.Address, (TuningFile tuning) => Results.Bytes(tuning.Json, "application/json"));
    }

    /// <summary>An answer without an end: while a game reads it, it is here, whatever else it does or doesn't ask.</summary>
    private static async Task StayAsync(HttpContext context, IHostApplicationLifetime life)
    {
        await context.Response.StartAsync();
        await context.Response.Body.FlushAsync();
        using var end = CancellationTokenSource.CreateLinkedTokenSource(
            context.RequestAborted,
            life.ApplicationStopping
        );
        await Task.Delay(Timeout.Infinite, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }
}
