/*
 * Checks which weight tables WeightedRandom accepts, and that its draws follow the weights and
 * repeat with the same seed.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Xunit;

public sealed class WeightedRandomTests
{
    [Theory]
    [InlineData("a70 b30", null)]
    [InlineData("a100 b0", null)]
    [InlineData("a50 b40", "The weights of each item must add up to 100.  They currently add up to 90")]
    [InlineData("a50 a50", "Duplicate identifier detected: a")]
    [InlineData(
        "a120 b-20",
        "The weight distribution list should only have a size of 100 items.  It currently contains 120"
    )]
    public void Only_tables_that_add_up_are_taken(string table, string? complaint)
    {
        var items = table
            .Split(' ')
            .Select(static entry => new WeightedRandomItem<char>(entry[0], int.Parse(entry[1..])))
            .ToArray();

        Assert.Equal(complaint, Record.Exception(() => new WeightedRandom<char>(items))?.Message);
    }

    [Fact]
    public void Weights_decide_how_often_an_item_comes()
    {
        WeightedRandomItem<string>[] items = [new("rare", 3), new("often", 7)];
        // The weights add up to the 10 given here, so "rare" should come in 3 of 10 draws.
        var first = new WeightedRandom<string>(items, 10);
        var second = new WeightedRandom<string>(items, 10);
        first.SetRandomSeed(5);
        second.SetRandomSeed(5);

        string[] draws = [.. Enumerable.Range(0, 10000).Select(_ => first.Next())];

        // Allows a share from 0.28 to 0.32. The fixed seed keeps it the same from run to run.
        Assert.Equal(0.3, draws.Count(static draw => draw == "rare") / 10000.0, 0.02);
        Assert.Equal(draws[..20], Enumerable.Range(0, 20).Select(_ => second.Next()));
    }
}
