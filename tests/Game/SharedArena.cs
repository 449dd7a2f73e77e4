namespace Marchwyn.Tests.Game;

using System.Globalization;
using Marchwyn.Battlefield;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Xunit;

/// <summary>Several complete games in one arena, for tests of what every client sees.</summary>
internal static class SharedArena
{
    private const string Delivery = "delivery";
    private const int StepsPerDelivery = 5,
        LongestDelivery = 1_000;

    private static GameWorld? world;
    private static int deliveryCount;

    /// <summary>
    /// Set inside a game before it enters: its traffic then passes a relay that can delay and lose packets.
    /// </summary>
    public static bool CanSimulateNetwork { get; set; }

    /// <summary>Creates the room and loads the arena as its master.</summary>
    /// <param name="prepare">Runs in the game before the arena is loaded.</param>
    public static void CreateRoom(IsolatedGame master, int port, Action? prepare = null)
    {
        Enter(master, port, [master], prepare);
        master.Run(static () => Multiplayer.Client.LoadLevel("Level_02_MagicForest"));
        Until([master], () => HasLoadedArena(master));
    }

    /// <param name="all">The games to advance meanwhile, including the joiner.</param>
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
        Until(all, () => HasLoadedArena(game));
    }

    /// <summary>Shuts the games down.</summary>
    public static void Leave(params IsolatedGame[] games)
    {
        foreach (var game in games)
            game.Run(static () => world!.Dispose());
    }

    public static void Until(IsolatedGame[] games, Func<bool> condition, double step = 0.04)
    {
        for (int tries = 0; !condition(); tries++)
        {
            foreach (var game in games)
                game.Run(static step => world!.Advance(step), step);
            if (tries == 10_000)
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
        if (!games.All(game => game.Get(static () => Multiplayer.Client.IsInRoom)))
            return;
        deliveryCount++;
        foreach (var game in games)
            game.Run(
                static count => Multiplayer.Client.SetPlayerProperties(new() { [Delivery] = count }),
                deliveryCount
            );
        for (int tries = 0; tries < LongestDelivery && !games.All(HasHeardOfAll); tries++)
            Thread.Sleep(1);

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
        game.Run(
            static port =>
            {
                world = new GameWorld();
                Multiplayer.Settings.Port = port;
                world.Add<OpenCreationRules>();
                Multiplayer.Settings.CanSimulateNetwork = CanSimulateNetwork;
                World.Current.Scenes.LoadNow("InGamePools_Scene");
                Multiplayer.Client.Connect();
            },
            port
        );
        Until(all, () => game.Get(static () => Multiplayer.Client.IsReady));
        Until(all, () => !hasEffects || game.Get(IsEffectPoolFilled));
        game.Run(static () => Multiplayer.Client.JoinOrCreateRoom("Hall", new RoomOptions()));
        Until(all, () => game.Get(static () => Multiplayer.Client.IsInRoom));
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
