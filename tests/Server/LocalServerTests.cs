namespace Marchwyn.Tests.Server;

using System.Net;
using System.Net.Sockets;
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
