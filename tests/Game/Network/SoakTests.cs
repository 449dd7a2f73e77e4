/*
 * A BadNetworkMatch runs against a freshly started server while mastership is handed over or the
 * master is replaced, and afterwards the facts on which the clients still differ are examined. The
 * short test plays one fixed sequence; the explicit one plays longer rounds and also limits how
 * long a single disagreement may last. Both call Settle before reading Unsettled, so that the
 * clients can catch up first. Report turns the recorded disagreements into figures for the test
 * output.
 */
namespace Marchwyn.Tests.Game.Network;

using Xunit;

public sealed class SoakTests
{
    private const double MaxDisagreementSeconds = 2;

    [Fact]
    public async Task Clients_on_a_bad_network_end_with_the_same_armies_and_scores()
    {
        await using var server = await SharedArena.StartServerAsync();
        using var match = new BadNetworkMatch(server.Port);

        match.Play(6);
        match.HandOver();
        match.Play(4);
        match.ReplaceMaster(isKilled: false);
        match.Play(4);
        match.Settle();

        Assert.Empty(match.Unsettled);
    }

    /// <summary>
    /// Measures in real time, so it needs an idle machine: run it with "-explicit only -showLiveOutput".
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public async Task No_disagreement_lasts_long_while_there_is_a_master(int round)
    {
        await using var server = await SharedArena.StartServerAsync();
        // Declared outside the using block, since the reports and asserts below read its results
        // after the match has been disposed.
        var match = new BadNetworkMatch(server.Port);
        using (match)
        {
            for (int change = 0; change < 6; change++)
            {
                match.Play(20);
                // Changes 2 and 5 replace the master and the other four hand over. The parity
                // makes one of the two a kill: in round 1, change 2 gives 3 and is no kill, while
                // change 5 gives 6 and is one. Round 2 swaps them.
                if (change % 3 == 2)
                    match.ReplaceMaster(isKilled: (round + change) % 2 == 0);
                else
                    match.HandOver();
            }
            match.Play(20);
            match.Settle();
        }

        // Reported before the asserts, so the figures are there when one of them fails.
        Report(match, "army");
        Report(match, "score");
        Assert.Empty(match.Unsettled);
        Assert.DoesNotContain(match.Disagreements, static one => one.Seconds > MaxDisagreementSeconds);
    }

    private static void Report(BadNetworkMatch match, string kind)
    {
        var output = TestContext.Current.TestOutputHelper!; // a test is running
        var all = match.Disagreements.FindAll(one => one.Fact.StartsWith(kind, StringComparison.Ordinal));
        // Longest first, which is what the indexes below rely on: of 200 entries, index 2 has just
        // two before it and so gives the 99 % bound.
        all.Sort(static (a, b) => b.Seconds.CompareTo(a.Seconds));
        output.WriteLine(
            $"{kind}: {all.Count} disagreements, median {all[all.Count / 2].Seconds:0.00} s, "
                + $"99 % within {all[all.Count / 100].Seconds:0.00} s, longest {all[0].Seconds:0.00} s, "
                + $"{all.Count(static one => one.Seconds > MaxDisagreementSeconds)} too long; {match.Fights} fights"
        );
        foreach (var (fact, seconds, views) in all.Take(5))
            output.WriteLine($"  {fact}, {seconds:0.00} s {views}");
    }
}
