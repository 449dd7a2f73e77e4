namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Tutorial;
using Marchwyn.UI;

/// <summary>The game with its real content in a world of its own, driven by hand.</summary>
internal sealed class GameWorld : IDisposable
{
    /// <summary>From this level on a player meets others, in rooms of the full size.</summary>
    private const int ExperiencedLevel = 6;

    /// <summary>Nothing listens here, whereas the default port may belong to a game that runs on this machine.</summary>
    private const int UnusedPort = 1;

    private const double MaxStep = 0.2;

    private readonly World world;

    /// <summary>
    /// Loads the start scene with all persistent controllers. No server is reachable unless the test sets one up, and
    /// the start sequence runs only with <paramref name="isStarting"/>. Without a <paramref name="playerFolder"/>
    /// the profile lives in memory and is that of an experienced player. Only with <paramref name="hasBackend"/> is he
    /// asked for his name and registered. He has finished all tutorials, except with <paramref name="hasTutorial"/>:
    /// then the profile is left as it is, or put at <paramref name="tutorialStep"/>. A <paramref name="clock"/> stands
    /// in for the device's clock and that of online rooms.
    /// </summary>
    public GameWorld(
        bool isStarting = false,
        string? playerFolder = null,
        bool hasBackend = false,
        int? serverPort = null,
        bool hasTutorial = false,
        int? tutorialStep = null,
        TimeProvider? clock = null
    )
    {
        world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                PlayerFolder = playerFolder,
                GameAssemblies = [typeof(Balancing).Assembly, typeof(GameWorld).Assembly],
                Seed = 1,
            }
        );
        if (tutorialStep is { } step)
            TutorialController.StartAtStep(step);
        else if (!hasTutorial)
            TutorialController.SkipForNewProfile();
        if (playerFolder is null && !hasTutorial)
        {
            Preferences.Set("PlayerLevel", ExperiencedLevel);
            // he has unlocked heroes but summoned none, and would be reminded before each match
            Preferences.Set(UINotFullyEquiped.AskKey, false);
        }
        // settings from the previous test must not leak into this one
        Multiplayer.Settings = new RoomsSettings { Port = UnusedPort };
        GameServer.Ready = new TaskCompletionSource().Task;
        if (serverPort is { } port)
            (Multiplayer.Settings.Port, GameServer.Ready) = (port, Task.CompletedTask);
        if (clock is not null)
            DeviceClock.Provider = Multiplayer.Settings.RoomTime = clock;
        world.Scenes.LoadNow("Start");
        // tests run at 25 frames a second, which must not count as a slow device
        Scenes.Find<PerformanceMonitorController>()!.TargetMinFramesPerSec = 25;
        ServerCommunicationController.Instance.IsEnabled = hasBackend;
        if (!isStarting)
            AppStartController.Instance.Destroy();
    }

    /// <summary>Adds a component on an object of its own that stays when levels change.</summary>
    public T Add<T>()
        where T : Component, new()
    {
        var sceneObject = new SceneObject(typeof(T).Name);
        Scenes.MakePersistent(sceneObject);
        return sceneObject.Add<T>();
    }

    /// <summary>Goes offline, into a room of its own, as its master.</summary>
    public void EnterRoom()
    {
        Multiplayer.Client.PlayOffline(true);
        Multiplayer.Client.CreateRoom("Hall", new RoomOptions());
        Advance();
    }

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    /// <summary>
    /// The game waits for its server, and gives up after some seconds of its own time, which must not outrun the server.
    /// </summary>
    public static bool IsWaitingForServer =>
        Multiplayer.Settings.Port != UnusedPort
        && (
            !Balancing.IsBalancingLoaded
            || Multiplayer.Client.State is ClientState.Connecting or ClientState.Joining or ClientState.Leaving
            || Enum.GetValues<RequestType>().Any(ServerCommunicationController.Instance.IsWaitingFor)
        );

    /// <summary>
    /// Advances in real time, multiplied by <paramref name="speed"/>, until the condition holds. After a stall the game
    /// does not catch up, so that no condition is skipped that holds only briefly.
    /// </summary>
    public void Until(Func<bool> condition, double speed = 1)
    {
        var watch = Stopwatch.StartNew();
        for (var played = TimeSpan.Zero; !condition(); )
        {
            Thread.Sleep(1);
            var real = watch.Elapsed;
            Xunit.Assert.True(real < Patience.Limit, "it did not happen");
            double pace = IsWaitingForServer ? Math.Min(speed, 1) : speed;
            Advance(Math.Min((real - played).TotalSeconds * pace, MaxStep));
            played = real;
        }
    }

    public void Dispose() => world.Dispose();
}
