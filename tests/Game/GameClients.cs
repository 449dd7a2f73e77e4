namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>
/// Whole games that meet on a real server, from the main screen on. Each has an account there, as every player has. None
/// may log an exception.
/// </summary>
internal sealed class GameClients : IAsyncDisposable
{
    /// <summary>After a stall the games go on in short steps, so that a condition that holds only briefly is not skipped.</summary>
    private const double MaxStep = 0.2;

    private static readonly List<string> Exceptions = [];
    private static GameWorld? world;

    /// <summary>
    /// The rooms' clock stands still when the games do. They share the test's thread, so while one of them loads, the
    /// others are silent, and on a slow machine the master would lose his role.
    /// </summary>
    private readonly FakeTimeProvider roomTime;
    private readonly LiveServer server;
    private readonly List<IsolatedGame> games = [];
    private readonly List<IsolatedGame> frozen = [];
    private readonly List<string> loggedExceptions = [];

    private GameClients(LiveServer server, FakeTimeProvider roomTime) =>
        (this.server, this.roomTime) = (server, roomTime);

    public int Port => server.Port;

    public static async Task<GameClients> OpenAsync()
    {
        var roomTime = new FakeTimeProvider();
        return new GameClients(await LiveServer.StartAsync(roomTime), roomTime);
    }

    /// <summary>Within a game: advances that game alone.</summary>
    public static void Advance(double seconds) => world!.Advance(seconds); // set when the game was started

    /// <summary>
    /// True once the game can meet others. If a busy server has answered it late, it plays offline until its next match.
    /// </summary>
    public static bool GoOnline()
    {
        if (Multiplayer.Client.IsOffline && GameServer.IsReachable)
            NetworkController.Instance.ConnectToNetwork(force: false);
        return Multiplayer.Client is { IsReady: true, IsOffline: false };
    }

    public static bool IsInBattle() =>
        Multiplayer.Client.IsInRoom
        && SwarmGroupController.Instance.Exists()
        && MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;

    public static bool IsMaster() => Multiplayer.Client.IsMaster;

    public static int CountPlayers() => Multiplayer.Client.Room.Players.Count;

    public static int CountArmies() => SwarmsController.Instance.GetAllSwarmGroups().Count;

    /// <summary>The armies that this client can see.</summary>
    public static int CountLivingArmies() =>
        SwarmsController.Instance.GetAllSwarmGroups().Count(static army => army.IsAlive());

    public IsolatedGame Start(bool canSimulateNetwork = false)
    {
        var game = new IsolatedGame();
        games.Add(game);
        game.Run(
            static options =>
            {
                world = new GameWorld(isStarting: true, hasBackend: true);
                // else he would be asked for it before he gets an account
                Preferences.Set("PlayerName", "REX");
                var settings = Multiplayer.Settings;
                (settings.Port, settings.RoomTime, settings.CanSimulateNetwork) = options;
                GameServer.Ready = Task.CompletedTask;
                Log.Written += static (_, text) =>
                {
                    if (text.Contains(nameof(Exception), StringComparison.Ordinal))
                        Exceptions.Add(text);
                };
            },
            (server.Port, (TimeProvider)roomTime, canSimulateNetwork)
        );
        return game;
    }

    public void ReachMenus() =>
        UntilAll(static () =>
            MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen
            && ServerCommunicationController.Instance.IsRegisteredOnServer
            && GoOnline()
            // the league's reply would undo what a test prepares
            && !GameWorld.IsWaitingForServer
        );

    public void Play(IsolatedGame game, string code)
    {
        game.Run(static code => NetworkController.Instance.StartBattle(code), code);
        Until(() => game.Get(IsInBattle));
    }

    public void LeaveMatch(IsolatedGame game)
    {
        game.Run(static () => GameController.Instance.CancelGame(true, false));
        Until(() =>
            game.Get(static () =>
            {
                Scenes.Find<UIMatchResultScreen>()?.ActionOnContinue();
                return MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen;
            })
        );
        Until(() => game.Get(GoOnline));
    }

    /// <summary>The game hangs: it runs no more frames, but keeps its seat until it is closed.</summary>
    public void Freeze(IsolatedGame game) => frozen.Add(game);

    public void Thaw(IsolatedGame game) => frozen.Remove(game);

    public void Close(IsolatedGame game)
    {
        games.Remove(game);
        loggedExceptions.AddRange(game.Get(static () => Exceptions.ToArray()));
        game.Run(static () => world!.Dispose());
        game.Dispose();
    }

    /// <summary>Waits until the condition holds within every running game.</summary>
    public void UntilAll(Func<bool> condition) => Until(() => games.Except(frozen).All(game => game.Get(condition)));

    /// <summary>Advances in real time, because the games also time out by the clock.</summary>
    public void Until(Func<bool> condition)
    {
        var watch = Stopwatch.StartNew();
        for (var played = TimeSpan.Zero; !condition(); )
        {
            Thread.Sleep(2);
            var real = watch.Elapsed;
            Assert.True(real < Patience.Limit, "it did not happen");
            double step = Math.Min((real - played).TotalSeconds, MaxStep);
            roomTime.Advance(TimeSpan.FromSeconds(step));
            foreach (var game in games.Except(frozen))
                game.Run(Advance, step);
            played = real;
        }
    }

    public async ValueTask DisposeAsync()
    {
        foreach (var game in games.ToArray())
            Close(game);
        await server.DisposeAsync();
        Assert.True(loggedExceptions.Count == 0, string.Join('\n', loggedExceptions));
    }
}
