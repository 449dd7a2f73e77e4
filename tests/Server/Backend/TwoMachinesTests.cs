/*
 * Checks that the SQLite file is complete by itself once the last game has gone, so that it can be
 * copied to another machine and replaced. An open keep-alive request stands for a running game,
 * and the "-wal" file beside the database shows whether the server still has it open.
 */
namespace Marchwyn.Tests.Server.Backend;

using Marchwyn.Server;
using Xunit;

public sealed class TwoMachinesTests
{
    private static readonly TimeSpan Timeout = TimeSpan.FromMinutes(1);

    [Fact]
    public async Task The_last_game_leaves_a_whole_database_which_may_be_another_one_when_a_game_returns()
    {
        string option = TestServers.NewDatabaseOption();
        string file = option.Split('=')[1];
        string journal = file + "-wal";
        await using var backend = await LiveBackend.StartAsync([option], new(DateTimeOffset.UtcNow));

        var (game, secondWindow) = (await StayAsync(backend), await StayAsync(backend));
        var ann = await backend.RegisterAsync("ANN");
        game.Dispose();
        await ann.BookAsync(100);
        // One of two games has left, so the database must stay open.
        Assert.True(File.Exists(journal));
        secondWindow.Dispose();
        WaitUntilClosed();
        byte[] copy = File.ReadAllBytes(file);

        var next = await StayAsync(backend);
        await ann.BookAsync(50);
        Assert.True(File.Exists(journal));
        next.Dispose();
        WaitUntilClosed();
        // a last request that arrives when its game has already gone
        Assert.Equal(150, await ann.FetchScoreAsync());
        WaitUntilClosed();
        File.WriteAllBytes(file, copy);

        using var last = await StayAsync(backend);
        // The copy was made at 100 points. A server that held on to old data would answer 150.
        Assert.Equal(100, await ann.FetchScoreAsync());
        await ann.BookAsync(1);

        void WaitUntilClosed() => Assert.True(SpinWait.SpinUntil(() => !File.Exists(journal), Timeout));
    }

    /// <summary>What a game does as long as it runs.</summary>
    private static Task<HttpResponseMessage> StayAsync(LiveBackend backend) =>
        backend.Http.GetAsync(
            LocalServer.KeepAlivePath,
            HttpCompletionOption.ResponseHeadersRead,
            TestContext.Current.CancellationToken
        );
}
