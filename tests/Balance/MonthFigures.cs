/*
 * Simulates the first months of several new players from the earnings of real matches and checks
 * them against goals. Report plays one life per seed, then reduces the lives to one number per
 * goal, mostly that of the unluckiest life.
 */
namespace Marchwyn.Tests.Balance;

using Marchwyn.Tests.Month;

/// <summary>What a new player's first months bring him without money.</summary>
/// <param name="beginnings">The matches of a clumsy player.</param>
/// <param name="later">Those of a good one.</param>
internal sealed class MonthFigures(List<MatchEarnings> beginnings, List<MatchEarnings> later)
{
    public void Report(int months)
    {
        // Seeds run from 1 to months. At least one life is needed, as Min, Max and played[0] fail
        // on an empty list.
        List<List<Day>> played = [.. Enumerable.Range(1, months).Select(Play)];
        // The prefix is needed because plain Report means this method here.
        Tests.Report.Title($"The first month without money, {months} times");
        AtLeast("level after the first day, at least", 3, static days => days[0].Level);
        AtLeast("cards upgraded on it, at least", 1, static days => days[0].Upgrades);
        AtLeast("heroes summoned on it, at least", 1, static days => days[0].HasHero ? 1 : 0);
        Tests.Report.AtLeast(
            "days with something new, on average",
            played.Average(static days => days.Count(static day => day.News.Count > 0)),
            20,
            "0"
        );
        // A life that never gets there counts as infinity, so a single one makes the maximum miss
        // the goal.
        Tests.Report.AtMost(
            "the day on which he reaches the volcano, at most",
            played.Max(static days => days.Find(static day => day.IsOnVolcano)?.Number ?? double.PositiveInfinity),
            14,
            "0"
        );
        AtLeast(
            "days with usable cards and gold for repairs",
            30,
            static days => days.Count(static day => day.IsArmed)
        );
        Tests.Report.Note(Day.Header);
        played[0].ForEach(static day => Tests.Report.Note($"{day}"));

        // Takes the minimum, so each life must reach the goal: levels 3, 4 and 2 give 2, short of
        // 3.
        void AtLeast(string name, int goal, Func<List<Day>, int> count) =>
            Tests.Report.AtLeast(name, played.Min(count), goal, "0");
    }

    private List<Day> Play(int seed) => Life.Play(new LifeSetup(beginnings, later, seed));
}
