namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>The game with its real content in a world of its own, driven by hand.</summary>
internal sealed class GameWorld : IDisposable
{
    private readonly World world = new(
        new WorldSettings
        {
            ContentFolder = ContentLocator.Find(),
            GameAssemblies = [typeof(Balancing).Assembly, typeof(GameWorld).Assembly],
            Seed = 1,
        }
    );

    /// <summary>
    /// With the start scene: all controllers that outlive a match are there. They find no server, unless the test says
    /// otherwise, and the way to the main screen is left out, unless the test wants to go it.
    /// </summary>
    public GameWorld(bool isStarting = false)
    {
        // what the last test changed in them must not reach this one
        Multiplayer.Settings = new RoomsSettings();
        GameServer.Ready = new TaskCompletionSource().Task;
        world.Scenes.LoadNow("Start");
        // 25 frames a second are what a test plays with, not the mark of a slow device
        Scenes.Find<PerformanceMonitorController>()!.TargetMinFramesPerSec = 25;
        if (!isStarting)
            AppStartController.Instance.Destroy();
    }

    /// <summary>Adds a component on an object of its own that stays when levels change.</summary>
    public T Add<T>()
        where T : Component, new()
    {
        var thing = new SceneObject(typeof(T).Name);
        Scenes.Keep(thing);
        return thing.Add<T>();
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
    /// Advances until it has happened, for what comes from a server: as fast as real time, or faster where it's rather the game that waits.
    /// </summary>
    public void Until(Func<bool> condition, double speed = 1)
    {
        long start = Stopwatch.GetTimestamp();
        for (double played = 0; !condition(); )
        {
            Thread.Sleep(1);
            double real = Stopwatch.GetElapsedTime(start).TotalSeconds;
            Xunit.Assert.True(real < 30, "it did not happen");
            Advance((real - played) * speed);
            played = real;
        }
    }

    public void Dispose() => world.Dispose();
}
