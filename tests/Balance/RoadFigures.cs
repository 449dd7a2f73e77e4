/*
 * Plays simulated lives for five kinds of player, who differ in win chance and matches a day, and
 * reports the median day on which they reach each milestone. The public Report queues the lives of
 * one player after the other, has GameWorkers play them together and cuts the results into equal
 * blocks, one for each player.
 */
namespace Marchwyn.Tests.Balance;

using Marchwyn.Tests.Month;

/// <summary>When players who stay reach the last things that the game has for them.</summary>
internal sealed class RoadFigures(List<MatchEarnings> beginnings, List<MatchEarnings> later, int lives, int processes)
{
    private const int Days = 200;

    public void Report()
    {
        (double WinChance, int MatchesPerDay)[] players = [(0.33, 5), (0.4, 5), (0.5, 5), (0.4, 3), (0.5, 3)];
        List<LifeSetup> setups =
        [
            .. players.SelectMany(player =>
                Enumerable
                    .Range(1, lives)
                    .Select(seed => new LifeSetup(beginnings, later, seed)
                    {
                        Days = Days,
                        MatchesPerDay = player.MatchesPerDay,
                        WinChance = player.WinChance,
                    })
            ),
        ];
        // The blocks below rely on results in the order of the setups: with 10 lives, the player
        // at index 2 owns 20 to 29.
        var found = GameWorkers.Play<LifeSetup, Milestones>(setups, processes);
        for (int player = 0; player < players.Length; player++)
            Report(players[player], found.GetRange(player * lives, lives));
    }

    private static void Report((double WinChance, int MatchesPerDay) player, List<Milestones> lives)
    {
        Tests.Report.Title(
            $"A player who wins {player.WinChance:0 %} of the missions in {player.MatchesPerDay} matches a day, "
                + $"{lives.Count} lives, by the day"
        );
        Line("has all epic cards", static life => life.LastEpicCard, 60, 150);
        Line("has all hero skills with three stars", static life => life.LastHeroSkill, 50, 150);
        Line("reaches the highest level", static life => life.TopLevel, 70, 150);
        var (from, to) = player.WinChance switch
        {
            < 0.4 => (45, Days),
            > 0.4 => (14, 60),
            _ => (30, 91),
        };
        Line("has won the last league", static life => life.FirstPrestige, from, to);

        void Line(string name, Func<Milestones, int?> day, int from, int to) =>
            Tests.Report.Between(name, GetMedian(lives.Select(day)), from, to, "0");
    }

    /// <summary>
    /// A life that never gets there counts as infinity and sorts last instead of being left out.
    /// With the days 10, 20, null and null, the element at 4 / 2 is infinity, which misses any
    /// finite goal. An empty list throws.
    /// </summary>
    private static double GetMedian(IEnumerable<int?> days) =>
        days.Select(static day => day ?? double.PositiveInfinity).Order().ElementAt(days.Count() / 2);
}
