/*
 * Runs a seeded KillTest through four kills and reports the test's own text if it collected
 * failures.
 */
namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.Tests.Kills;
using Xunit;

public sealed class KilledGameTests
{
    [Fact]
    public void The_books_balance_whenever_the_game_is_killed()
    {
        var test = new KillTest(seed: 1);

        test.Run(kills: 4);

        Assert.True(test.Failures.Count == 0, $"{test}");
    }
}
