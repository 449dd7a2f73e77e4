/*
 * Checks how the lobby offers rooms and how searches reach it. The tests of its rules call a
 * LobbyGrain directly, with ReportAsync and FindRoomAsync in the parts of a room and a searching
 * player and a fake clock for the time. Two others start a LiveServer, as they need active grains
 * or a real session. SlowLobby stands in for the lobby where searches have to overlap.
 */
namespace Marchwyn.Tests.Server;

using System.Reflection;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Marchwyn.Server.Lobby;
using Marchwyn.Server.Rooms;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Time.Testing;
using Orleans;
using Orleans.Runtime;
using Xunit;
using static LiveServer;

public sealed class LobbyTests
{
    private readonly FakeTimeProvider time = new();
    private readonly LobbyGrain lobby;

    /// <summary>
    /// xUnit creates the class anew for each test case, so each gets an empty lobby and its own
    /// clock. The grain is built by hand and runs without Orleans around it.
    /// </summary>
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

        // A call to a grain activates it, so this brings up to 200 grains to life for names
        // without a room.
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
        // The clock ends up 1 hour 59 minutes before the first report, so the next report bears an
        // earlier time than the one it has to replace.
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
        // This report comes after the release and would put the room back on offer if the lobby
        // simply believed it.
        await ReportAsync(players: 1);

        Assert.Equal(expected, await FindRoomAsync());
        time.Advance(TimeSpan.FromSeconds(11));
        // Nothing was reported in these 11 seconds, so the room comes back by the passing of time
        // alone.
        Assert.Equal("Hall", await FindRoomAsync());
    }

    [Fact]
    public async Task Those_who_search_from_one_address_take_turns()
    {
        await using var server = new LiveServer();
        await server.InitializeAsync();
        using var ann = server.Connect();
        var slow = DispatchProxy.Create<ILobbyGrain, SlowLobby>();
        // One proxy class plays both parts: with Lobby set it is a factory that returns that
        // lobby, without it a lobby that searches.
        var grains = DispatchProxy.Create<IGrainFactory, SlowLobby>();
        ((SlowLobby)grains).Lobby = slow;
        // The proxy is passed in by hand, and the other constructor arguments come from the
        // services of the server.
        var matchmaker = ActivatorUtilities.CreateInstance<Matchmaker>(server.Service<IServiceProvider>(), grains);
        var request = new RoomRequest(
            "",
            MayCreate: false,
            MayJoin: true,
            new RoomOptions(),
            new PlayerInfo("", []),
            ServerMessage.RandomJoinFailed
        );
        var session = server.Service<SessionRegistry>().All.Single();

        // ToList starts all 20 searches before the answer is given, so those allowed through wait
        // together and are counted; the rest wait for their turn.
        var searches = Enumerable.Range(0, 20).Select(_ => matchmaker.EnterAsync(session, request)).ToList();
        ((SlowLobby)slow).Answer.SetResult(null);
        await Task.WhenAll(searches);

        Assert.Equal(4, ((SlowLobby)slow).MostAtOnce);
    }

    /// <summary>
    /// The size of 8 matches the one FindRoomAsync asks for, and the time is read from the fake
    /// clock at each report.
    /// </summary>
    private Task ReportAsync(int players)
    {
        var options = new MessageWriter();
        new RoomOptions { MaxPlayers = 8 }.Write(options);
        return lobby.Report(new("Hall", players, options.Written.ToArray(), time.GetUtcNow().UtcTicks));
    }

    /// <summary>
    /// No properties are asked for, so a room without any matches.
    /// </summary>
    private Task<string?> FindRoomAsync()
    {
        var expected = new MessageWriter();
        expected.Properties([]);
        return lobby.FindRoom(8, expected.Written.ToArray(), []);
    }

    /// <summary>Takes its time with each search, and counts those that wait.</summary>
    private class SlowLobby : DispatchProxy
    {
        private int count;

        public ILobbyGrain? Lobby { get; set; }
        /// <summary>
        /// Continuations run elsewhere, so SetResult returns without first running the waiting
        /// searches.
        /// </summary>
        public TaskCompletionSource<string?> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public int MostAtOnce { get; private set; }

        /// <summary>
        /// The right side is evaluated only without a Lobby, so calls to the factory do not count
        /// as searches.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) => Lobby ?? (object)SearchAsync();

        private async Task<string?> SearchAsync()
        {
            MostAtOnce = Math.Max(MostAtOnce, Interlocked.Increment(ref count));
            await Answer.Task;
            Interlocked.Decrement(ref count);
            return null;
        }
    }
}
