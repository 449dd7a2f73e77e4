namespace Marchwyn.Tests.Server;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Lobby;
using Marchwyn.Server.Rooms;
using Microsoft.Extensions.Time.Testing;
using Orleans;
using Orleans.Runtime;
using Xunit;
using static LiveServer;

public sealed class LobbyTests
{
    private readonly FakeTimeProvider time = new();
    private readonly LobbyGrain lobby;

    public LobbyTests() => lobby = new LobbyGrain(new ServerSettings(), time);

    [Fact]
    public async Task Names_that_clients_invent_stay_only_while_they_have_rooms()
    {
        await using var server = new LiveServer();
        await server.InitializeAsync();
        var grains = server.Service<IGrainFactory>();
        using var ann = server.Connect();
        ann.Client.CreateRoom("Hall", new RoomOptions());
        Until(() => ann.Client.IsInRoom, ann);

        for (int number = 0; number < 100; number++)
        {
            await grains.GetGrain<ILobbyGrain>($"game/{number}/").GetRoomList();
            await grains.GetGrain<IRoomGrain>($"game//{number}").Exists();
        }

        // Ann's room and its lobby
        Until(() => CountGrains() == 2, ann);

        int CountGrains() =>
            grains
                .GetGrain<IManagementGrain>(0)
                .GetSimpleGrainStatistics()
                .Result.Where(type => type.GrainType.Contains("Marchwyn"))
                .Sum(type => type.ActivationCount);
    }

    [Fact]
    public async Task A_clock_that_is_set_back_neither_keeps_ended_rooms_nor_blocks_new_ones()
    {
        Assert.Null(await FindRoomAsync());
        await ReportAsync(players: 1);
        Assert.Equal("Hall", await FindRoomAsync());

        time.Advance(TimeSpan.FromMinutes(1));
        time.AdjustTime(time.GetUtcNow().AddHours(-2));
        await ReportAsync(players: 0);

        Assert.Null(await FindRoomAsync());
    }

    [Theory]
    [InlineData(false, "Hall")]
    [InlineData(true, null)]
    public async Task A_room_that_was_shut_is_not_offered_for_a_while_whatever_it_reports(
        bool wasShut,
        string? expected
    )
    {
        await ReportAsync(players: 1);
        await FindRoomAsync();

        await lobby.ReleaseSeat("Hall", wasShut);
        await ReportAsync(players: 1);

        Assert.Equal(expected, await FindRoomAsync());
        time.Advance(TimeSpan.FromSeconds(11));
        Assert.Equal("Hall", await FindRoomAsync());
    }

    private Task ReportAsync(int players)
    {
        var options = new MessageWriter();
        new RoomOptions { MaxPlayers = 8 }.Write(options);
        return lobby.Report(new("Hall", players, options.Written.ToArray(), time.GetUtcNow().UtcTicks));
    }

    private Task<string?> FindRoomAsync()
    {
        var expected = new MessageWriter();
        expected.Properties([]);
        return lobby.FindRoom(8, expected.Written.ToArray(), []);
    }
}
