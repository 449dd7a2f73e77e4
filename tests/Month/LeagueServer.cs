namespace Marchwyn.Tests.Month;

using Marchwyn.Engine.Data;
using Marchwyn.Profile;
using Microsoft.AspNetCore.Builder;

/// <summary>The real backend with a player of its own, on the clock of the game.</summary>
internal sealed class LeagueServer : IDisposable
{
    private readonly WebApplication server;
    private readonly HttpClient http;
    private readonly BackendClient client;

    public LeagueServer(TimeProvider clock)
    {
        int port = Ports.Free();
        server = TestServers.Build([$"--port={port}", "--embedded", "--idleSeconds=3600"], clock);
        server.StartAsync().Wait();
        http = BackendClient.Connect(port);
        client = new BackendClient(http).RegisterAsync("Rex").Result;
    }

    private static LeagueDataController League => LeagueDataController.Instance;

    /// <summary>Fetches the league, and takes the rewards of the seasons that have ended.</summary>
    public void Visit()
    {
        League.RefreshBotLeague();
        if (League.IsBotLeagueActive)
            return;
        do
        {
            League.GetAndAddRankReward();
            League.ParseLeagueData(JSONObject.Parse(client.FetchLeagueAsync().Result.ToJsonString()), fromServer: true);
        } while (League.CurrentLeagueData.HasResult);
    }

    public void Book(int points)
    {
        if (League.IsBotLeagueActive)
            League.UpdateLeagueScore(points);
        else
            client.BookAsync(points).Wait();
    }

    public void Dispose()
    {
        http.Dispose();
        server.DisposeAsync().AsTask().Wait();
    }
}
