namespace Marchwyn.Tests.Game;

using System.Globalization;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Xunit;

/// <summary>Several whole games on one island, for tests of what everybody sees.</summary>
internal static class SharedIsland
{
    private static GameWorld? world;

    /// <summary>Set inside a game before it enters: its traffic then passes a relay that can delay and lose packets.</summary>
    public static bool CanSimulateNetwork { get; set; }

    /// <summary>The first player of a room chooses where it is.</summary>
    /// <param name="prepare">Runs in the game before it has an island.</param>
    public static void Found(GameCopy founder, int port, Action? prepare = null)
    {
        Enter(founder, port, [founder], prepare);
        founder.Run(static () => Multiplayer.Client.LoadLevel("Level_02_MagicForest"));
        Until([founder], () => IsThere(founder));
    }

    /// <param name="all">Those who go on meanwhile, the newcomer among them.</param>
    public static void Join(GameCopy game, int port, GameCopy[] all, Action? prepare = null)
    {
        Enter(game, port, all, prepare);
        Until(all, () => IsThere(game));
    }

    /// <summary>Closes the window of each.</summary>
    public static void Leave(params GameCopy[] games)
    {
        foreach (var game in games)
            game.Run(static () => world!.Dispose());
    }

    public static void Until(GameCopy[] games, Func<bool> condition, double step = 0.04)
    {
        for (int tries = 0; !condition(); tries++)
        {
            foreach (var game in games)
                game.Run(static step => world!.Advance(step), step);
            if (tries == 10_000)
                Assert.Fail($"it did not happen:\n{string.Join('\n', games.Select(Sight))}");
            Thread.Sleep(1);
        }
    }

    /// <summary>All armies as one game sees them, rounded to whole units.</summary>
    public static string Sight(GameCopy game) =>
        game.Get(static () =>
            string.Join(
                "; ",
                SwarmsController
                    .Instance.GetAllSwarmGroups()
                    .OrderBy(static army => army.GetGroupID())
                    .Select(static army =>
                        string.Create(
                            CultureInfo.InvariantCulture,
                            $"{army.GetGroupID()}: {army.GetGroupBoidCount()} at {army.GetGroupCenter().X:0}, {army.GetGroupCenter().Z:0} {army.IsSwarmAtTarget()}"
                        )
                    )
            )
        );

    private static void Enter(GameCopy game, int port, GameCopy[] all, Action? prepare)
    {
        game.Run(
            static port =>
            {
                world = new GameWorld();
                Multiplayer.Settings.Port = port;
                // these tests start with armies of any size
                SwarmCreationRule.MaxStartSoldiers = int.MaxValue;
                Multiplayer.Settings.CanSimulateNetwork = CanSimulateNetwork;
                World.Current.Scenes.LoadNow("InGamePools_Scene");
                Multiplayer.Client.Connect();
            },
            port
        );
        Until(all, () => game.Get(static () => Multiplayer.Client.IsReady));
        game.Run(static () => Multiplayer.Client.JoinOrCreateRoom("Hall", new RoomOptions()));
        Until(all, () => game.Get(static () => Multiplayer.Client.IsInRoom));
        if (prepare is not null)
            game.Run(prepare);
    }

    private static bool IsThere(GameCopy game) =>
        game.Get(static () => SwarmsController.Instance.Exists() && !Multiplayer.Client.IsLoadingLevel);
}
