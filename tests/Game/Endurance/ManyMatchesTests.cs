/*
 * Plays short matches one after another in a single world by tapping through the menus, and
 * measures the managed heap at regular intervals. The test fails if the heap has grown too much
 * between an early and the last measurement, which would point to objects kept from match to
 * match.
 */
namespace Marchwyn.Tests.Game.Endurance;

using System.Text;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Xunit;

public sealed class ManyMatchesTests
{
    private const int Matches = 1000;
    private const int MatchesBetweenMeasurements = 50;
    private const int RoundSeconds = 25;

    /// <summary>How much more the heap may hold after the last match than after the first hundred.</summary>
    private const double MaxGrowthMegabytes = 5;

    /// <summary>Run it by hand: -explicit only -class '*ManyMatchesTests' -showLiveOutput</summary>
    [Fact(Explicit = true)]
    public void A_thousand_matches_leave_the_memory_flat()
    {
        // Starts from the real tuning and changes just the round's length, so the matches are
        // otherwise as in the game.
        var tuning = JSONObject.Parse(File.ReadAllText(Path.Combine(ContentLocator.Find(), "tuning/balancing.json")))!; // the bundled file is valid
        tuning["UsePlayTime"] = true;
        tuning["RoundTimeInSeconds"] = RoundSeconds;
        using var server = new StubHttpServer(_ => Encoding.UTF8.GetBytes(tuning.ToText()));
        using var world = new MenuWorld(server.Port);
        var output = TestContext.Current.TestOutputHelper!; // a test is running
        var heap = new List<double>();

        for (int match = 1; match <= Matches; match++)
        {
            world.Tap("panelMain/Play");
            world.Until(GameScreen.Battle);
            world.Advance(RoundSeconds);
            world.Until(GameScreen.MatchResultLiveMission);
            world.Advance(2);
            world.Tap("MainInterface/FullScreen/Panel/Continue");
            world.Until(GameScreen.MainScreen);
            world.Advance(1);
            // The server's list of requests would grow with the matches and be measured as a leak.
            server.RequestedPaths.Clear();
            if (match % MatchesBetweenMeasurements != 0)
                continue;
            // Collects first, so that garbage is not counted.
            heap.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
            output.WriteLine(
                $"{match} matches: {heap[^1]:0.0} MB on the heap, {System.Environment.WorkingSet / 1e6:0} MB in all, "
                    + $"{MenuWorld.Inventory().Count} objects and listeners"
            );
        }

        // heap[1] was taken after match 100, when first-time loading no longer counts. A smaller
        // heap is fine, so there is no lower bound.
        Assert.InRange(heap[^1] - heap[1], double.NegativeInfinity, MaxGrowthMegabytes);
    }
}
