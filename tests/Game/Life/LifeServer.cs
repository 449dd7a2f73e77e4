namespace Marchwyn.Tests.Game.Life;

using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>
/// The server that a game starts on its machine, with rooms and backend, on the clock of a game that runs faster than
/// real time.
/// </summary>
internal sealed class LifeServer : IAsyncDisposable, ILoggerProvider, ILogger
{
    private readonly WebApplication program;

    private LifeServer()
    {
        program = TestServers.Build(
            [
                $"--port={Port}",
                "--embedded",
                "--idleSeconds=3600",
                // a second of the game takes far less than a second
                "--limits:messagesPerSecond=1000000",
                "--limits:bytesPerSecond=100000000",
            ],
            Clock,
            Clock
        );
        program.Services.GetRequiredService<ILoggerFactory>().AddProvider(this);
        program.Use(
            (context, next) =>
            {
                // the game's clock
                context.Response.Headers.Date = $"{Clock.GetUtcNow():R}";
                return next(context);
            }
        );
    }

    public int Port { get; } = Ports.Free();

    public FakeTimeProvider Clock { get; } = new(DateTimeOffset.UtcNow);

    /// <summary>The warnings and errors that the server has logged.</summary>
    public ConcurrentQueue<string> Complaints { get; } = [];

    public static async Task<LifeServer> StartAsync()
    {
        var server = new LifeServer();
        await server.program.StartAsync(TestContext.Current.CancellationToken);
        await TestServers.WarmUpAsync(server.Port);
        return server;
    }

    public ValueTask DisposeAsync() => program.DisposeAsync();

    ILogger ILoggerProvider.CreateLogger(string categoryName) => this;

    IDisposable? ILogger.BeginScope<TState>(TState state) => null;

    bool ILogger.IsEnabled(LogLevel logLevel) => logLevel >= LogLevel.Warning;

    void ILogger.Log<TState>(
        LogLevel logLevel,
        EventId eventId,
        TState state,
        Exception? exception,
        Func<TState, Exception?, string> formatter
    ) => Complaints.Enqueue($"{formatter(state, exception)} {exception}");

    void IDisposable.Dispose() { }
}
