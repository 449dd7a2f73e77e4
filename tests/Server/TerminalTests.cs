/*
 * Starts a server process on a new SQLite database, sends it HUP, and expects its log to contain
 * "stopped" and its exit code to be 0.
 */
namespace Marchwyn.Tests.Server;

using Marchwyn.Tests.Server.Backend;
using Xunit;

public sealed class TerminalTests
{
    [Fact]
    public async Task A_server_whose_terminal_is_closed_stops_in_order()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "there are no signals");
        using var server = new ServerProcess(LiveBackend.NewDatabaseOption(DatabaseKind.Sqlite));

        server.Terminate("HUP");

        var (log, exitCode) = await server.WaitForEndAsync(Patience.Limit);
        Assert.Contains("stopped", log);
        Assert.Equal(0, exitCode);
    }
}
