namespace Marchwyn.Tests.Speed;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tutorial;
using Marchwyn.UI;

/// <summary>
/// Times a match's largest armies: eight with 400 soldiers each on the first island, four of them in four swarms.
/// </summary>
internal static class ArmyBenchmark
{
    private const int Armies = 8,
        Soldiers = 400;
    private const int Warmup = 100,
        Rounds = 100;

    public static void Run()
    {
        using var world = OpenIsland(1);
        var armies = new List<SwarmGroupController>();
        for (int i = 0; i < Armies; i++)
        {
            var position = new Vector2(i % 4 * 60 - 90, i < 4 ? -40 : 40);
            armies.Add(
                i % 2 == 0
                    ? ScriptedArmy.Spawn(
                        i == 0 ? 1 : 100 + i,
                        i == 0,
                        Soldiers,
                        position,
                        position + new Vector2(25, 0),
                        position + new Vector2(0, 25),
                        position + new Vector2(25, 25)
                    )
                    : ScriptedArmy.Spawn(100 + i, false, Soldiers, position)
            );
        }
        // the boids draw from the shared generator, so any change to their animation would change the orders
        var random = new RandomNumbers(1);
        var costs = new List<double>();
        long allocated = 0;
        int drawn = 0;
        for (int round = -Warmup; round < Rounds; round++)
        {
            var army = armies[(round + Warmup) % Armies];
            army.MoveToPoint(new Vector3(random.Range(-120f, 120f), 0, random.Range(-120f, 120f)));
            world.Advance(0.2);
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = System.Environment.CpuUsage.TotalTime; // CPU time, so that machine load doesn't count
            world.Advance(1);
            if (round < 0)
                continue;
            costs.Add((System.Environment.CpuUsage.TotalTime - start).TotalMilliseconds);
            allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
            drawn += armies.Sum(static army =>
                army.GetSwarms().Sum(static swarm => swarm.IsVisible ? swarm.GetAmountOfAllVisibleBoids() : 0)
            );
        }
        costs.Sort();
        Report.Title("Eight armies of 400 soldiers that march, without a window");
        Report.AtMost("a second of play", costs[Rounds / 2], 20, "0.0 ms");
        Report.Note(
            $"{costs[^1]:0.0} ms in the worst of {Rounds}; "
                + $"{drawn / Rounds} soldiers in view, {allocated / Rounds} bytes allocated a second"
        );
    }

    /// <summary>Opens an island in an offline room, without armies.</summary>
    public static World OpenIsland(int seed, string island = "Level_02_MagicForest")
    {
        var world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                GameAssemblies = [typeof(Balancing).Assembly],
                Seed = seed,
            }
        );
        // no server: failing requests would count as the armies' time
        GameServer.Ready = new TaskCompletionSource().Task;
        TutorialController.SkipForNewProfile();
        world.Scenes.LoadNow("Start");
        AppStartController.Instance.Destroy();
        // as in a match, the loading screen is gone
        Scenes.Find<LogoAnimationCanvas>(true)!.Object.SetActive(false);
        world.Scenes.LoadNow("InGamePools_Scene");
        world.Scenes.LoadNow(island, isLevel: true);
        SwarmSpawnController.Instance.SpawnBots = false;
        Multiplayer.Client.PlayOffline(true);
        Multiplayer.Client.CreateRoom("Hall", new RoomOptions());
        world.Advance(25); // until the pools are filled
        return world;
    }
}
