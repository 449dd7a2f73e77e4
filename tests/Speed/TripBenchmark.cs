/*
 * Walks armies of eight sizes over each league arena and the tutorial, 400 trips per size, and
 * expects no trip to fail. Run gathers the failures of an island from Walk, which opens a fresh
 * world for each size and leaves the trips to a TripRunner.
 */
namespace Marchwyn.Tests.Speed;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;

/// <summary>Counts the trips on which a bot's army is caught, on each island.</summary>
internal static class TripBenchmark
{
    private const int TripsPerSize = 400;
    private static readonly int[] Sizes = [5, 15, 30, 60, 100, 160, 250, 400];

    public static void Run()
    {
        Report.Title("Trips of armies of all sizes between random points");
        foreach (string island in Arenas.LeagueArenas.Append(SceneNames.Tutorial))
        {
            // ToList runs the walks once; the count and the first five notes then read the same
            // list.
            var failures = Sizes.SelectMany(soldiers => Walk(island, soldiers)).ToList();
            Report.AtMost($"caught on {island}, of {Sizes.Length * TripsPerSize}", failures.Count, 0, "0");
            foreach (string failure in failures.Take(5))
                Report.Note(failure);
        }
    }

    private static List<string> Walk(string island, int soldiers)
    {
        // The world must be open before the army is spawned and stay so until the last trip ends.
        using var world = ArmyBenchmark.OpenIsland(seed: soldiers, island);
        // the army must keep its size
        foreach (string name in (string[])["FreeSoldiers", "Places"])
            Scenes.FindByName(name)!.SetActive(false); // every island has them
        return new TripRunner(ScriptedArmy.Spawn(900, false, soldiers, new Vector2(100, 10))).Walk(TripsPerSize);
    }
}
