/*
 * Runs the real server for a test, on a free port with its own database and tuning file, and puts
 * a proxy between it and the game. Forward records each request of the game and, depending on
 * Fault, passes it on, answers with nonsense or breaks the connection. The helpers that book
 * points, add rivals or take results use the server's port directly, so faults don't touch them.
 * Server time is a fake clock that moves only when EndSeason is called. Instances come from
 * StartAsync, which returns once the server has started and is warmed up.
 */
namespace Marchwyn.Tests.Game.Backend;

using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>
/// Down breaks the connection without asking the server, while Silent neither answers nor breaks
/// it. WrongJson can be parsed, but its fields have unexpected types.
/// </summary>
public enum Fault
{
    None,
    Down,
    Silent,
    Unavailable,
    NotJson,
    WrongJson,

    /// <summary>The server does what is asked, but its answer is lost.</summary>
    LostAnswer,

    /// <summary>Every key is refused.</summary>
    Forbidden,
}

/// <summary>The real server. Its tuning file sends the game's backend requests through a proxy that can fail.</summary>
internal sealed class TestBackend : IAsyncDisposable
{
    /// <summary>
    /// Outlives a restart of the server, which therefore goes on at the time it had reached.
    /// </summary>
    private readonly FakeTimeProvider time = new(DateTimeOffset.UtcNow);
    private readonly string tuningFile = Path.GetTempFileName();
    private readonly string database = TestServers.NewDatabaseOption();
    private WebApplication server;
    private readonly StubHttpServer proxy;
    private readonly HttpClient http;

    private TestBackend(Action<JSONObject>? tune)
    {
        // The proxy comes first because its port goes into the tuning file, and the file must be
        // complete before Build hands it to the server.
        proxy = new StubHttpServer(Forward);
        http = BackendClient.Connect(Port);
        var tuning = JSONObject.Parse(File.ReadAllText(Path.Combine(ContentLocator.Find(), "tuning/balancing.json")))!; // the bundled file is valid
        tuning["BackendServerUrl"] = tuning["DevBackendServerUrl"] = $"http://127.0.0.1:{proxy.Port}/marchwyn/api/";
        // Runs after the addresses are set, so a test can change any entry, these included.
        tune?.Invoke(tuning);
        File.WriteAllText(tuningFile, tuning.ToText());
        server = Build();
    }

    public int Port { get; } = Ports.Free();
    public Fault Fault { get; set; }

    /// <summary>Each request as "METHOD path key body".</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    public static async Task<TestBackend> StartAsync(Action<JSONObject>? tune = null)
    {
        var backend = new TestBackend(tune);
        await backend.server.StartAsync(TestContext.Current.CancellationToken);
        await TestServers.WarmUpAsync(backend.Port);
        return backend;
    }

    public int Count(string start) => Requests.Count(request => request.StartsWith(start, StringComparison.Ordinal));

    public void EndSeason() => time.Advance(TimeSpan.FromHours(24));

    public BackendClient AddRival(string name, int points)
    {
        var rival = new BackendClient(http).RegisterAsync(name).Result;
        rival.BookAsync(points).Wait();
        return rival;
    }

    /// <summary>Books points for the player with this key, past the proxy.</summary>
    public void Book(string key, int points) =>
        new BackendClient(http) { Key = key }
            .BookAsync(points)
            .Wait();

    /// <summary>Restarts the server with a file that is no database any more.</summary>
    public async Task DamageDatabaseAsync()
    {
        // The old server has to let go of the port and the database file before both are used
        // again.
        await server.DisposeAsync();
        File.WriteAllText(database.Split('=')[1], new string('x', 100_000));
        server = Build();
        await server.StartAsync(TestContext.Current.CancellationToken);
    }

    /// <summary>Lets the server think that the game has all results.</summary>
    public async Task TakeResultsAsync(string key)
    {
        var player = new BackendClient(http) { Key = key };
        // The loop needs no body: fetching is what moves the server on, one result after another,
        // until none is left.
        while ((await player.FetchLeagueAsync())["result"] is not null) { }
    }

    /// <summary>
    /// Runs the server program's own gift command on the same database while the server is up. The
    /// full name is the name and ID, such as REX_1000, and an exit code other than 0 fails the
    /// test.
    /// </summary>
    public void Give(string fullName, string currency, int amount) =>
        Assert.Equal(0, ServerProgram.RunAsync(["gift", fullName, currency, $"{amount}", database]).Result);

    public async ValueTask DisposeAsync()
    {
        // The proxy stops first, since it uses the client and the server to forward requests.
        proxy.Dispose();
        http.Dispose();
        await server.DisposeAsync();
        File.Delete(tuningFile);
    }

    private WebApplication Build() =>
        TestServers.Build([$"--port={Port}", "--embedded", database, $"--tuning={tuningFile}"], time);

    /// <summary>
    /// Returns the body to send, or null when the game is to get no answer.
    /// </summary>
    private byte[]? Forward(HttpListenerContext context)
    {
        // The fault is read once, so a test that changes it meanwhile can't have one request
        // treated in two ways.
        var (request, fault) = (context.Request, Fault);
        string body = new StreamReader(request.InputStream).ReadToEnd();
        // Keeps the rest of the address as it was sent, with a leading slash if there is one.
        // Count compares from the start, so its argument must match that.
        string path = request.RawUrl!["/marchwyn/api/".Length..]; // a request that was read has an address
        string? key = request.Headers["auth-key"];
        Requests.Enqueue($"{request.HttpMethod} {path} {key} {body}");
        // Forbidden makes the key wrong by one character and lets the real server refuse it.
        // Requests without a key pass unchanged.
        var client = new BackendClient(http) { Key = fault == Fault.Forbidden && key is not null ? key + "0" : key };
        // None, LostAnswer and Forbidden fall through to the last case and reach the server; the
        // others are answered here without it.
        var (code, text) = fault switch
        {
            Fault.Down or Fault.Silent => (0, ""),
            Fault.Unavailable => (503, "<h1>Back soon</h1>"),
            Fault.NotJson => (200, "<h1>Log in to this network</h1>"),
            Fault.WrongJson => (200, """{"data":[1],"time":"noon","message":7}"""),
            _ => ToText(client.SendAsync($"{request.HttpMethod} {path}", body).Result),
        };
        if (fault is Fault.Down or Fault.LostAnswer)
        {
            // a body that ends too early fails like a broken connection
            context.Response.ContentLength64 = 1;
            context.Response.Abort();
        }
        if (fault is Fault.Down or Fault.LostAnswer or Fault.Silent)
            return null;
        context.Response.StatusCode = code;
        return Encoding.UTF8.GetBytes(text);

        static (int, string) ToText((int Code, System.Text.Json.Nodes.JsonNode Reply) answer) =>
            (answer.Code, answer.Reply.ToJsonString());
    }
}
