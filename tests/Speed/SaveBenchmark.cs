/*
 * Measures how long SaveController.Commit holds up its caller, by adding one gold 300 times to a
 * profile in a temporary folder. Measure loads the start scene and the save before it times
 * anything, and disposes of its world on return, so Run deletes the folder only after that.
 */
namespace Marchwyn.Tests.Speed;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Marchwyn.Tutorial;

/// <summary>Times what a commit costs the frame, with a profile on disk.</summary>
internal static class SaveBenchmark
{
    private const int Commits = 300;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("profile");
        var costs = Measure(folder.FullName);
        folder.Delete(recursive: true);
        // Must be read before the sort, which puts the cheapest commit at index 0.
        double first = costs[0];
        costs.Sort();
        Report.Title("Saving a change of belongings");
        Report.AtMost("time on the main thread", costs[Commits / 2], 1, "0.00 ms");
        Report.Note($"the first of {Commits} took {first:0.00} ms, the worst {costs[^1]:0.00}");
    }

    private static List<double> Measure(string folder)
    {
        using var world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                PlayerFolder = folder,
                GameAssemblies = [typeof(Balancing).Assembly],
            }
        );
        TutorialController.SkipForNewProfile();
        world.Scenes.LoadNow("Start");
        SaveController.Instance.LoadSave();
        List<double> costs = [];
        for (int commit = 0; commit < Commits; commit++)
        {
            long start = Stopwatch.GetTimestamp();
            SaveController.Commit(static () => CurrencyGold.AddGold(1));
            costs.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Gives other threads 5 ms between commits; the pause comes after the measurement and
            // so isn't counted.
            Thread.Sleep(5);
        }
        return costs;
    }
}
