/*
 * Tests how LocalServer finds or starts a server on a port, and how IdleShutdown decides that one
 * may end. Tests with real sockets take a port from Ports.Free, put a server, a foreign listener
 * or nothing on it, and wait for Ready, IsPortTaken or a callback within Patience.Limit.
 * ManualTimers replaces the clock where the order of a timer and a client matters.
 * WaitUntilStoppedAsync watches a port until connections to it fail.
 */
namespace Marchwyn.Tests.Server;

using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Marchwyn.Server;
using Microsoft.Extensions.Hosting.Internal;
using Microsoft.Extensions.Logging.Abstractions;
using Xunit;

public sealed class LocalServerTests
{
    [Fact]
    public async Task Games_of_one_kind_share_a_server_that_ends_after_the_last_of_them()
    {
        int port = Ports.Free();
        // The games pass the same command, so they also name the same database. After three idle
        // seconds a server ends by itself, which lets the test see the end without stopping any
        // process.
        string[] command =
        [
            "dotnet",
            typeof(ServerProgram).Assembly.Location,
            "--embedded",
            TestServers.NewDatabaseOption(),
            "--idleSeconds=3",
        ];
        var ports = new ConcurrentDictionary<int, int>();
        // Fresh names keep servers of other runs out. With id % 2, games 1 and 3 are of kinds[1],
        // games 2 and 4 of kinds[0].
        string[] kinds = [$"{Guid.NewGuid():N}", $"{Guid.NewGuid():N}"];
        LocalServer Start(int id) => new(port, kinds[id % 2], found => ports[id] = found, _ => { }, command);

        // the other kind comes first, and has the usual port
        var games = new List<LocalServer> { Start(1) };
        // Without this wait a game of the other kind could take the usual port first, and the
        // first assertion below would depend on chance.
        await games[0].Ready.WaitAsync(Patience.Limit, TestContext.Current.CancellationToken);
        games.AddRange([Start(2), Start(3), Start(4)]);
        await Task.WhenAll(games.Select(game => game.Ready))
            .WaitAsync(Patience.Limit, TestContext.Current.CancellationToken);

        Assert.Equal((port, port), (ports[1], ports[3]));
        Assert.Equal(ports[2], ports[4]);
        Assert.NotEqual(port, ports[2]);

        games.ForEach(game => game.Dispose());
        foreach (int used in (int[])[port, ports[2]])
            await WaitUntilStoppedAsync(used).WaitAsync(Patience.Limit, TestContext.Current.CancellationToken);
    }

    [Fact]
    public void A_server_that_is_ending_takes_no_client_and_one_with_a_client_does_not_end()
    {
        var time = new ManualTimers();
        var lifetime = new ApplicationLifetime(NullLogger<ApplicationLifetime>.Instance);
        using var shutdown = new IdleShutdown(new ServerSettings { Embedded = true }, lifetime, time);
        lifetime.NotifyStarted();

        // the timer has fired, and the client is faster than its callback
        shutdown.AddClient();
        time.Fire();
        Assert.False(shutdown.IsEnding || lifetime.ApplicationStopping.IsCancellationRequested);

        shutdown.RemoveClient();
        time.Fire();
        // A client that comes after the callback must not call the end off: both flags stay set.
        shutdown.AddClient();
        Assert.True(shutdown.IsEnding && lifetime.ApplicationStopping.IsCancellationRequested);
    }

    [Theory]
    [InlineData("new code")]
    [InlineData("another player's folder")]
    [InlineData("edited tuning")]
    [InlineData("")]
    public void What_makes_games_differ_gives_them_servers_of_their_own(string change)
    {
        // The file exists and is empty, so the first identity is taken from empty content, and
        // writing {} later changes it.
        string tuning = Path.GetTempFileName();
        string first = LocalServer.IdentifyGames(Guid.Empty, "ann", tuning);
        if (change == "edited tuning")
            File.WriteAllText(tuning, "{}");
        string second = LocalServer.IdentifyGames(
            change == "new code" ? Guid.NewGuid() : Guid.Empty,
            change == "another player's folder" ? "ben" : "ann",
            tuning
        );
        File.Delete(tuning);

        // Only the case with the empty string changes nothing, and there alone the identities must
        // match.
        Assert.Equal(change.Length == 0, first == second);
    }

    [Fact]
    public async Task A_game_uses_the_server_that_somebody_hosts_on_its_machine_whatever_the_systems_proxy()
    {
        var systemProxy = HttpClient.DefaultProxy;
        // The default proxy belongs to the whole process, so the old one is kept and put back at
        // the end. Without the local bypass, a request that obeyed this proxy would go to port 1
        // instead of the server.
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1", BypassOnLocal: false);
        int port = Ports.Free();
        await using var server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(TestContext.Current.CancellationToken);

        // The command can't start anything, so Ready can complete only through the hosted server.
        using var game = new LocalServer(port, "any", _ => { }, _ => { }, "there is no such program");

        await game.Ready.WaitAsync(Patience.Limit, TestContext.Current.CancellationToken);
        HttpClient.DefaultProxy = systemProxy;
    }

    [Fact]
    public async Task A_hosted_server_that_restarts_finds_its_port_free()
    {
        var cancellation = TestContext.Current.CancellationToken;
        int port = Ports.Free();
        int checks = 0;
        var messages = new ConcurrentQueue<string>();
        var server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(cancellation);
        using var game = new LocalServer(
            port,
            "any",
            _ => Interlocked.Increment(ref checks),
            messages.Enqueue,
            "there is no such program"
        );
        await game.Ready.WaitAsync(Patience.Limit, cancellation);

        await server.StopAsync(cancellation);
        await server.DisposeAsync();
        // Counted from after the stop: with 5 checks so far the test waits for the 8th, which
        // shows that the game keeps looking while the port is free.
        int last = Volatile.Read(ref checks) + 3;

        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref checks) >= last, Patience.Limit));
        // the game has tried to start no server
        Assert.Empty(messages);
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nHi")]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n")]
    [InlineData("220 mail.test ready\r\n")]
    public async Task Another_program_on_the_port_is_told_from_a_server_until_it_ends(string answer)
    {
        var cancellation = TestContext.Current.CancellationToken;
        int port = Ports.Free();
        var other = new TcpListener(IPAddress.Loopback, port);
        other.Start();

        // This command prints a version and exits without listening, so a start by the game does
        // not disturb the port.
        using var game = new LocalServer(port, "any", _ => { }, _ => { }, "dotnet", "--version");
        while (!game.IsPortTaken)
        {
            using var client = await other.AcceptTcpClientAsync(cancellation);
            await client.GetStream().ReadAtLeastAsync(new byte[1], 1, cancellationToken: cancellation);
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer), cancellation);
        }
        Assert.False(game.Ready.IsCompleted);
        other.Stop();

        await using var server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(cancellation);
        await game.Ready.WaitAsync(Patience.Limit, cancellation);
        Assert.False(game.IsPortTaken);
    }

    [Fact]
    public async Task A_program_that_has_only_the_rooms_half_of_the_port_is_reported_too()
    {
        int port = Ports.Free();
        // Only UDP is taken; a TCP listener could still have the same number.
        using var other = new UdpClient(port);

        using var game = new LocalServer(port, "any", _ => { }, _ => { }, "dotnet", "--version");

        Assert.True(SpinWait.SpinUntil(() => game.IsPortTaken, Patience.Limit));
        other.Dispose();
        Assert.True(SpinWait.SpinUntil(() => !game.IsPortTaken, Patience.Limit));
    }

    private static async Task WaitUntilStoppedAsync(int port)
    {
        // A connection that succeeds means the server still listens. The loop has no limit of its
        // own; the caller sets one with WaitAsync.
        while (true)
        {
            using var client = new TcpClient();
            try
            {
                await client.ConnectAsync(IPAddress.Loopback, port);
            }
            catch (SocketException)
            {
                return;
            }

            await Task.Delay(20);
        }
    }

    /// <summary>Has one timer, whose callback runs when the test says so.</summary>
    private sealed class ManualTimers : TimeProvider, ITimer
    {
        private TimerCallback? callback;

        /// <summary>
        /// Due time, period and state are ignored, and a second timer would replace the callback of
        /// the first.
        /// </summary>
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            this.callback = callback;
            return this;
        }

        public void Fire() => callback?.Invoke(null);

        /// <summary>
        /// Reports success but schedules nothing, so Fire stays the only way to run the callback.
        /// </summary>
        public bool Change(TimeSpan dueTime, TimeSpan period) => true;

        public void Dispose() { }

        public ValueTask DisposeAsync() => ValueTask.CompletedTask;
    }
}
