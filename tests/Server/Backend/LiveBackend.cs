/*
 * Runs the real server inside the test process on a free port, with a database of its own and a
 * fake clock. StartAsync builds and starts it, RestartAsync replaces it while port, database,
 * clock and HTTP client stay, and DisposeAsync ends it. Tests can pass Options and Time on to a
 * second backend to get two servers on one database.
 */
namespace Marchwyn.Tests.Server.Backend;

using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.Time.Testing;
using Xunit.Sdk;

public enum DatabaseKind
{
    Sqlite,
    Postgres,
}

/// <summary>A running server with an empty database and a clock that the test turns.</summary>
internal sealed class LiveBackend : IAsyncDisposable
{
    private readonly int port = Ports.Free();
    private WebApplication server;

    /// <summary>
    /// Build reads Options and Time, so they must be set before it is called.
    /// </summary>
    private LiveBackend(string[] options, FakeTimeProvider time)
    {
        (Options, Time, Http) = (options, time, BackendClient.Connect(port));
        server = Build();
    }

    public string[] Options { get; }
    public FakeTimeProvider Time { get; }
    public HttpClient Http { get; }

    /// <summary>
    /// A null from PostgresServer becomes a skipped test and not a failed one.
    /// </summary>
    public static string NewDatabaseOption(DatabaseKind kind) =>
        kind == DatabaseKind.Sqlite
            ? TestServers.NewDatabaseOption()
            : PostgresServer.NewDatabaseOption() ?? throw SkipException.ForSkip("PostgreSQL is not installed");

    /// <summary>
    /// The clock starts at a fixed moment, so runs don't depend on the real date.
    /// </summary>
    public static Task<LiveBackend> StartAsync(DatabaseKind kind, params string[] options) =>
        StartAsync([NewDatabaseOption(kind), .. options], new(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000)));

    public static async Task<LiveBackend> StartAsync(string[] options, FakeTimeProvider time)
    {
        var backend = new LiveBackend(options, time);
        await backend.server.StartAsync();
        return backend;
    }

    public Task<BackendClient> RegisterAsync(string name = "REX", int stage = 0) =>
        new BackendClient(Http).RegisterAsync(name, stage);

    /// <summary>Starts the server again with its database, at this date and with these options in addition.</summary>
    public async Task RestartAsync(DateTimeOffset date, params string[] options)
    {
        // The old server must be gone first, as the new one takes the same port.
        await server.DisposeAsync();
        Time.AdjustTime(date);
        server = Build(options);
        await server.StartAsync();
    }

    /// <summary>
    /// A day is the length of a season unless --leagueHours says otherwise.
    /// </summary>
    public void EndSeason() => Time.Advance(TimeSpan.FromHours(24));

    public async ValueTask DisposeAsync()
    {
        // Closing the client's connections first spares the server from waiting for them when it
        // stops.
        Http.Dispose();
        await server.StopAsync();
        await server.DisposeAsync();
    }

    /// <summary>
    /// The port isn't part of Options, so a second backend with the same Options still listens on
    /// its own.
    /// </summary>
    private WebApplication Build(params string[] options) =>
        TestServers.Build([$"--port={port}", "--embedded", .. Options, .. options], Time);
}
