/*
 * Lets the monkey loose on a game with its own test backend and fails if it has any complaints.
 * Both theories go through Play and differ only in seeds, number of presses and tutorial.
 */
namespace Marchwyn.Tests.Game.Endurance;

using Marchwyn.Tests.Game.Backend;
using Xunit;

public sealed class MonkeyTests
{
    /// <summary>After so many presses he wants to get home.</summary>
    private const int PressesBetweenHomes = 250;

    [Theory]
    [InlineData(1, 1000, false)]
    public Task A_monkey_breaks_nothing(int seed, int presses, bool hasTutorial) => Play(seed, presses, hasTutorial);

    /// <summary>100,000 presses; run them by hand: -explicit only -class '*MonkeyTests' -showLiveOutput</summary>
    [Theory(Explicit = true)]
    [InlineData(11, 20_000, false)]
    [InlineData(12, 20_000, false)]
    [InlineData(13, 20_000, false)]
    [InlineData(14, 20_000, false)]
    [InlineData(15, 20_000, true)]
    public Task A_hundred_thousand_presses_break_nothing(int seed, int presses, bool hasTutorial) =>
        Play(seed, presses, hasTutorial);

    private static async Task Play(int seed, int presses, bool hasTutorial)
    {
        // Declared before the monkey and so disposed after it: the game closes while its server
        // still runs.
        await using var server = await TestBackend.StartAsync();
        using var monkey = new Monkey(server, seed, hasTutorial);

        // Twenty complaints end the run early, as more would hardly tell anything new.
        while (monkey.Presses < presses && monkey.Complaints.Count < 20)
        {
            monkey.Press();
            // A run of 1000 presses goes home four times, the last time after the final press.
            if (!hasTutorial && monkey.Presses % PressesBetweenHomes == 0)
                monkey.GoHome();
        }

        var output = TestContext.Current.TestOutputHelper!; // a test is running
        // Written before the assertion, so that a failed run shows its numbers too.
        output.WriteLine(
            $"{monkey.Presses} presses on {monkey.Controls.Count} controls, {monkey.Matches} matches, "
                + $"{monkey.Restarts} restarts"
        );
        output.WriteLine(string.Join('\n', monkey.WalletCauses));
        Assert.True(monkey.Complaints.Count == 0, string.Join('\n', monkey.Complaints));
    }
}
