namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using System.Globalization;
using Marchwyn.Battlefield;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>Several complete games in one arena, for tests of what every client sees.</summary>
internal static class SharedArena
{
    private const string Delivery = "delivery";
    private const double Step = 0.04;
    private const int StepsPerDelivery = 5;

    /// <summary>The rooms' clock runs as the games do, so that nobody falls silent while another one loads.</summary>
    private static readonly FakeTimeProvider RoomTime = new();

    private static GameWorld? world;
    private static int deliveryCount;
    private static int serverPort;

    /// <summary>
    /// Set inside a game before it enters: its traffic then passes a relay that can delay and lose packets.
    /// </summary>
    public static bool CanSimulateNetwork { get; set; }

    public static async Task<LiveServer> StartServerAsync()
    {
        var server = await LiveServer.StartAsync(
            RoomTime,
            // a second of the games takes far less than a second
            "--limits:messagesPerSecond=1000000",
            "--limits:bytesPerSecond=100000000",
            "--limits:room:bytesPerSecond=100000000"
        );
        serverPort = server.Port;
        return server;
    }

    public static void AdvanceRooms(double seconds) => RoomTime.Advance(TimeSpan.FromSeconds(seconds));

    /// <summary>Creates the room and loads the arena as its master.</summary>
    /// <param name="prepare">Runs in the game before the arena is loaded.</param>
    public static void CreateRoom(IsolatedGame master, int port, Action? prepare = null)
    {
        Enter(master, port, [master], prepare);
        master.Run(static () => Multiplayer.Client.LoadLevel("Level_02_MagicForest"));
        UntilEntered([master], () => HasLoadedArena(master));
    }

    /// <param name="all">
    /// The games to advance meanwhile, including the joiner. The others may stand still, as the rooms' clock does.
    /// </param>
    /// <param name="hasEffects">The effect pool is filled before the game joins, as it is for a real player.</param>
    public static void Join(
        IsolatedGame game,
        int port,
        IsolatedGame[] all,
        Action? prepare = null,
        bool hasEffects = false
    )
    {
        Enter(game, port, all, prepare, hasEffects);
        UntilEntered(all, () => HasLoadedArena(game));
        // the others have to get what the newcomer asks for before the test changes their arena
        Deliver(all);
    }

    /// <summary>Shuts the games down.</summary>
    public static void Leave(params IsolatedGame[] games)
    {
        foreach (var game in games)
            game.Run(static () => world!.Dispose());
    }

    public static void Until(IsolatedGame[] games, Func<bool> condition, double step = Step) =>
        Until(games, condition, step, roomStep: step);

    /// <summary>
    /// While a game enters, the rooms' clock stands still: it runs no frames as it loads, and nor do those that wait.
    /// </summary>
    private static void UntilEntered(IsolatedGame[] games, Func<bool> condition) =>
        Until(games, condition, Step, roomStep: 0);

    private static void Until(IsolatedGame[] games, Func<bool> condition, double step, double roomStep)
    {
        var watch = Stopwatch.StartNew();
        for (int tries = 0; !condition(); tries++)
        {
            AdvanceRooms(roomStep);
            foreach (var game in games)
                game.Run(static step => world!.Advance(step), step);
            if (watch.Elapsed > Patience.Limit)
                Assert.Fail($"it did not happen:\n{string.Join('\n', games.Select(DescribeArmies))}");
            Thread.Sleep(1);
            if (tries % StepsPerDelivery == 0)
                Deliver(games);
        }
    }

    /// <summary>
    /// Waits until everybody has got what the others have sent. The games run much faster than real time: on a busy
    /// machine one of them would otherwise hear of a short effect after the other's has ended.
    /// </summary>
    private static void Deliver(IsolatedGame[] games)
    {
        // a game that loads keeps its messages for later
        if (!games.All(game => game.Get(static () => Multiplayer.Client is { IsInRoom: true, IsLoadingLevel: false })))
            return;
        deliveryCount++;
        foreach (var game in games)
            game.Run(
                static count => Multiplayer.Client.SetPlayerProperties(new() { [Delivery] = count }),
                deliveryCount
            );
        for (var watch = Stopwatch.StartNew(); !games.All(HasHeardOfAll); Thread.Sleep(1))
            Assert.True(watch.Elapsed < Patience.Limit, "a message did not arrive");

        bool HasHeardOfAll(IsolatedGame game) => game.Get(CountDelivered) == games.Length;
    }

    /// <summary>All armies as one game sees them, rounded to whole units.</summary>
    public static string DescribeArmies(IsolatedGame game) =>
        game.Get(static () =>
            string.Join(
                "; ",
                SwarmsController
                    .Instance.GetAllSwarmGroups()
                    .OrderBy(static army => army.GetGroupID())
                    .Select(static army =>
                        string.Create(
                            CultureInfo.InvariantCulture,
                            $"{army.GetGroupID()}: {army.GetGroupBoidCount()}"
                                + $" at {army.GetGroupCenter().X:0}, {army.GetGroupCenter().Z:0}"
                                + $" {army.IsSwarmAtTarget()}"
                        )
                    )
            )
        );

    private static void Enter(IsolatedGame game, int port, IsolatedGame[] all, Action? prepare, bool hasEffects = false)
    {
        Assert.True(
            port == serverPort,
            $"the rooms need the games' clock: start their server with {nameof(StartServerAsync)}"
        );
        game.Run(
            static server =>
            {
                world = new GameWorld();
                (Multiplayer.Settings.Port, Multiplayer.Settings.RoomTime) = server;
                world.Add<OpenCreationRules>();
                Multiplayer.Settings.CanSimulateNetwork = CanSimulateNetwork;
                World.Current.Scenes.LoadNow("InGamePools_Scene");
                Multiplayer.Client.Connect();
            },
            (port, (TimeProvider)RoomTime)
        );
        UntilEntered(all, () => game.Get(static () => Multiplayer.Client.IsReady));
        UntilEntered(all, () => !hasEffects || game.Get(IsEffectPoolFilled));
        game.Run(static () => Multiplayer.Client.JoinOrCreateRoom("Hall", new RoomOptions()));
        UntilEntered(all, () => game.Get(static () => Multiplayer.Client.IsInRoom));
        if (prepare is not null)
            game.Run(prepare);
    }

    /// <summary>The players whose latest messages have arrived here.</summary>
    private static int CountDelivered()
    {
        var client = Multiplayer.Client;
        client.Poll();
        int delivery = client.LocalPlayer.Properties.Get<int>(Delivery);
        return client.Room.Players.Count(player => player.Properties.Get<int>(Delivery) == delivery);
    }

    private static bool IsEffectPoolFilled() =>
        FXPool.Instance.GetPooledObject(FXPool.Instance.Fxs[^1].PoolType) is not null;

    private static bool HasLoadedArena(IsolatedGame game) =>
        game.Get(static () => SwarmsController.Instance.Exists() && !Multiplayer.Client.IsLoadingLevel);
}
