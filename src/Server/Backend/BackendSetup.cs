namespace Marchwyn.Server.Backend;

using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Backend.Leagues;
using Microsoft.AspNetCore.HttpOverrides;

internal static class BackendSetup
{
    /// <summary>The key of the backend's clock. It is not the rooms', so that a test can turn a season in no time.</summary>
    public const string Clock = "backend";

    public static void AddBackend(this IServiceCollection services, TimeProvider time) =>
        services
            .AddKeyedSingleton(Clock, time)
            .AddSingleton<BackendDatabase>()
            .AddSingleton<RequestLimits>()
            .AddSingleton<Accounts>()
            .AddSingleton<Friendships>()
            .AddSingleton<Gifts>()
            .AddSingleton<Competitions>()
            .AddSingleton<LeagueBots>()
            .AddSingleton<SeasonClock>()
            .AddSingleton<LeagueService>()
            .AddSingleton<BackendApi>();

    public static void MapBackend(this WebApplication server)
    {
        var api = server.Services.GetRequiredService<BackendApi>();

        // only a proxy on this machine is believed when it names the player's address
        server.UseForwardedHeaders(new() { ForwardedHeaders = ForwardedHeaders.XForwardedFor });
        server.Map(BackendApi.UrlPath, backend => backend.Run(api.AnswerAsync));

        // only once the port is ours: of two embedded servers that start together, one ends here
        var database = server.Services.GetRequiredService<BackendDatabase>();
        server.Lifetime.ApplicationStarted.Register(() => _ = OpenAsync(database, server.Logger));
    }

    private static async Task OpenAsync(BackendDatabase database, ILogger log)
    {
        try
        {
            await database.OpenAsync();
        }
        catch (Exception exception)
        {
            log.LogError("the backend's database can't be opened: {Reason}", exception.GetBaseException().Message);
        }
    }
}
