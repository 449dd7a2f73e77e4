namespace Marchwyn.Tests.Game;

using Microsoft.AspNetCore.Builder;
using Xunit;

/// <summary>The real server on a free port of this machine, for as long as a test lasts.</summary>
internal sealed class LiveServer : IAsyncDisposable
{
    private readonly WebApplication program;

    private LiveServer(string[] options) =>
        program = TestServers.Build([$"--port={Port}", "--address=127.0.0.1", .. options]);

    public int Port { get; } = Ports.Free();

    public static async Task<LiveServer> StartAsync(params string[] options)
    {
        var server = new LiveServer(options);
        await server.program.StartAsync(TestContext.Current.CancellationToken);
        return server;
    }

    public Task StopAsync() => program.StopAsync(TestContext.Current.CancellationToken);

    public ValueTask DisposeAsync() => program.DisposeAsync();
}
