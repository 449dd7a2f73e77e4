namespace Marchwyn.Tests.Server;

using System.Net;
using System.Net.Sockets;
using System.Text;
using Marchwyn.Server;
using Xunit;

public sealed class LocalServerTests
{
    [Fact]
    public async Task Two_games_share_one_server_that_ends_after_the_last_of_them()
    {
        int port = Ports.Free();
        string[] command =
        [
            "dotnet",
            typeof(ServerProgram).Assembly.Location,
            "--embedded",
            TestServers.NewDatabaseOption(),
            $"--port={port}",
            "--idleSeconds=0.5",
        ];
        var timeout = TimeSpan.FromSeconds(30);

        var first = new LocalServer(port, command);
        var second = new LocalServer(port, command);
        await Task.WhenAll(first.Ready, second.Ready).WaitAsync(timeout, TestContext.Current.CancellationToken);

        first.Dispose();
        second.Dispose();
        await WaitUntilStoppedAsync(port).WaitAsync(timeout, TestContext.Current.CancellationToken);
    }

    [Fact]
    public async Task A_game_uses_the_server_that_somebody_hosts_on_its_machine_without_holding_a_connection()
    {
        int port = Ports.Free();
        await using var server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(TestContext.Current.CancellationToken);

        using var game = new LocalServer(port, "there is no such program");

        await game.Ready.WaitAsync(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken);
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nHi")]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n")]
    [InlineData("220 mail.test ready\r\n")]
    public async Task Another_program_on_the_port_is_told_from_a_server_until_it_ends(string answer)
    {
        var cancellation = TestContext.Current.CancellationToken;
        var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        int port = ((IPEndPoint)other.LocalEndpoint).Port;

        using var game = new LocalServer(port, "dotnet", "--version");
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
        await game.Ready.WaitAsync(TimeSpan.FromSeconds(30), cancellation);
        Assert.False(game.IsPortTaken);
    }

    private static async Task WaitUntilStoppedAsync(int port)
    {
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
}
