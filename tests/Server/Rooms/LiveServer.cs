namespace Marchwyn.Tests.Server;

using System.Diagnostics;
using Marchwyn.Rooms.Client;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;
using Xunit;

/// <summary>A real server on loopback, with helpers to connect and poll clients.</summary>
public sealed class LiveServer : IAsyncLifetime
{
    private WebApplication? server;

    public string[] Options { get; init; } = [];

    /// <summary>The clock of the rooms and of those who connect.</summary>
    public TimeProvider RoomTime { get; init; } = TimeProvider.System;

    public int Port { get; } = Ports.Free();

    public int ClusterPort { get; } = Ports.Free();

    public async ValueTask InitializeAsync()
    {
        string[] ports = [$"--port={Port}", $"--clusterPort={ClusterPort}"];
        server = TestServers.Build([.. ports, "--address=127.0.0.1", .. Options], roomTime: RoomTime);
        await server.StartAsync();
    }

    public async ValueTask DisposeAsync()
    {
        if (server is null)
            return;
        await server.StopAsync();
        await server.DisposeAsync();
    }

    internal T Service<T>()
        where T : notnull => server!.Services.GetRequiredService<T>(); // tests run after InitializeAsync

    /// <summary>
    /// A player in the lobby; over a bad network, one packet in ten is lost and each takes up to 200 ms.
    /// </summary>
    internal TestPlayer Connect(bool isNetworkBad = false, byte[]? secret = null)
    {
        var settings = new RoomsSettings
        {
            Port = Port,
            RoomTime = RoomTime,
            CanSimulateNetwork = isNetworkBad,
        };
        settings.Secret = secret ?? settings.Secret;
        var player = new TestPlayer(settings);
        player.Client.Conditions.IsEnabled = isNetworkBad;
        player.Client.Conditions.JitterMilliseconds = 200;
        player.Client.Conditions.LossPercent = 10;
        player.Client.Connect();
        Until(() => player.Client.State == ClientState.InLobby, player);
        return player;
    }

    internal static void Poll(params TestPlayer[] players)
    {
        foreach (var player in players)
            player.Client.Poll();
    }

    /// <summary>Polls the players until the condition holds.</summary>
    internal static void Until(Func<bool> condition, params TestPlayer[] players)
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            Poll(players);
            Thread.Sleep(1);
            if (watch.Elapsed > Patience.Limit)
                Assert.Fail(
                    "timed out: "
                        + string.Join(" | ", players.Select(player => $"{player.Client.State}: {player.EventText}"))
                );
        }
    }
}
