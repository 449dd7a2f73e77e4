namespace Marchwyn.Tests.Game;

using Microsoft.AspNetCore.Builder;
using Xunit;

/// <summary>The real server on a free port of this machine, for as long as a test lasts.</summary>
internal sealed class LiveServer : IAsyncDisposable
{
    private readonly WebApplication program;

    private LiveServer(string[] options, TimeProvider? roomTime) =>
        program = TestServers.Build([$"--port={Port}", "--address=127.0.0.1", .. options], roomTime: roomTime);

    public int Port { get; } = Ports.Free();

    public static Task<LiveServer> StartAsync(params string[] options) => StartAsync(null, options);

    /// <param name="roomTime">The clock of its rooms, which all games in them must have, too.</param>
    public static async Task<LiveServer> StartAsync(TimeProvider? roomTime, params string[] options)
    {
        var server = new LiveServer(options, roomTime);
        await server.program.StartAsync(TestContext.Current.CancellationToken);
        await TestServers.WarmUpAsync(server.Port);
        return server;
    }

    public Task StopAsync() => program.StopAsync(TestContext.Current.CancellationToken);

    public ValueTask DisposeAsync() => program.DisposeAsync();
}
