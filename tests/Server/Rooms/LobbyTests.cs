namespace Marchwyn.Tests.Server;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Lobby;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public sealed class LobbyTests
{
    [Fact]
    public async Task A_clock_that_is_set_back_neither_keeps_ended_rooms_nor_blocks_new_ones()
    {
        var time = new FakeTimeProvider();
        var lobby = new LobbyGrain(new ServerSettings(), time);
        Assert.Null(await FindRoomAsync());
        await ReportAsync(players: 1);
        Assert.Equal("Hall", await FindRoomAsync());

        time.Advance(TimeSpan.FromMinutes(1));
        time.AdjustTime(time.GetUtcNow().AddHours(-2));
        await ReportAsync(players: 0);

        Assert.Null(await FindRoomAsync());

        Task ReportAsync(int players)
        {
            var options = new MessageWriter();
            new RoomOptions { MaxPlayers = 8 }.Write(options);
            return lobby.Report(new("Hall", players, options.Written.ToArray(), time.GetUtcNow().UtcTicks));
        }

        Task<string?> FindRoomAsync()
        {
            var expected = new MessageWriter();
            expected.Properties([]);
            return lobby.FindRoom(8, expected.Written.ToArray(), []);
        }
    }
}
