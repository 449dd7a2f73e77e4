/*
 * Measures groups of simulated matches against goals for a fair game. Each public method fetches
 * its matches through Play, and most reduce them with Share or an average and hand the number to
 * Report with its bounds. Play keeps results by player group, so the methods can run in any order,
 * and the first that needs a group waits for its matches. Later reports share those lists, which
 * must therefore only be read. ReportMonth and ReportRoad pass on just the earnings of newcomers
 * and level 20 players.
 */
namespace Marchwyn.Tests.Balance;

using Marchwyn.LiveMission;
using Marchwyn.Tests.Month;

/// <summary>What a hundred matches of a player say.</summary>
internal sealed class MatchFigures(int matches, int processes)
{
    private const double FirstSeconds = 30,
        FirstMinute = 60,
        EarlyMissionSeconds = 20;
    /// <summary>
    /// An army that became a giant 60 s or less before the end is left out, felled or not: one from
    /// second 850 of a 900 s match has had only 50 s.
    /// </summary>
    private const double SecondsToFell = 60;
    private const int MinSkillLosses = 100;
    private const int HighLevel = 40,
        MiddleLevel = 20;

    /// <summary>
    /// The key must name everything that sets a group's setups apart, as a second call with the
    /// same key gets the first call's matches.
    /// </summary>
    private readonly Dictionary<string, List<MatchResult>> played = [];

    private List<MatchResult> Newcomers => Play("newcomers", MatchSetup.Newcomers);

    public void ReportNewcomer()
    {
        var results = Newcomers;
        Report.Title($"A clumsy player of level 1 to 3, {results.Count} matches");
        // FirstDefeat is null in a match without a defeat, and null < 30 is false, so the negation
        // counts that match as survived. Turning it into >= would count it as a failure.
        Report.AtLeast(
            "survives his first 30 s",
            Share(results, static match => !(match.FirstDefeat < FirstSeconds)),
            0.9
        );
        // Here a null, for an army never seen, fails the comparison and counts against the goal.
        Report.AtLeast(
            "meets a weaker army within a minute",
            Share(results, static match => match.WeakerArmySeen < FirstMinute),
            0.8
        );
        Report.Between(
            "matches in which he wins a mission",
            Share(results, static match => match.CountWins() > 0),
            0.4,
            0.65
        );
        DescribeArmies(results);
    }

    public void ReportVeteran()
    {
        foreach (int level in (int[])[MiddleLevel, HighLevel])
        {
            var results = PlayVeterans(level);
            Report.Title($"A good player of level {level}, {results.Count} matches");
            // The share is of missions, not matches, and a mission that nobody won counts as not
            // won.
            Report.Between("missions that he wins", Share(AllMissions(results), IsOwnWin), 0.25, 0.5);
            DescribeArmies(results);
        }
    }

    public void ReportMissions()
    {
        var missions = AllMissions(All());
        Report.Title($"Each kind of mission, {missions.Count} missions of all these players");
        foreach (var kind in missions.GroupBy(static mission => mission.Type).OrderBy(static kind => kind.Key))
        {
            Report.AtLeast($"{kind.Key} has a winner ({kind.Count()} played)", Share(kind, HasWinner), 2 / 3.0);
            // The divisor is still the number of missions of this kind, with or without a winner:
            // 2 early wins in 40 missions give 0.05.
            Report.AtMost(
                "  within its first 20 s",
                Share(kind, static mission => HasWinner(mission) && mission.Seconds < EarlyMissionSeconds),
                0.1
            );
            // A group that never met this kind of mission shows 0 %, just like one that won none
            // of them.
            Report.Note(
                $"  won by the newcomer {Share(Of(kind.Key, Newcomers), IsOwnWin):0 %}, "
                    + $"at level 20 {Share(Of(kind.Key, PlayVeterans(MiddleLevel)), IsOwnWin):0 %}, "
                    + $"at level 40 {Share(Of(kind.Key, PlayVeterans(HighLevel)), IsOwnWin):0 %}"
            );
        }
    }

    public void ReportLargest()
    {
        var results = All();
        Report.Title($"The largest army, {results.Count} matches of all these players");
        Report.AtLeast(
            "matches in which it is another one at least twice",
            Share(results, static match => match.LeaderChanges >= 2),
            2 / 3.0
        );
        var giants = FindGiants(results);
        Report.AtLeast(
            $"armies of 400 that skills bring down ({giants.Count} seen)",
            Share(giants, IsFelledBySkills),
            0.5
        );
        Report.Note(
            $"  with the newcomer {Share(FindGiants(Newcomers), IsFelledBySkills):0 %}, "
                + $"at level 20 {Share(FindGiants(PlayVeterans(MiddleLevel)), IsFelledBySkills):0 %}, "
                + $"at level 40 {Share(FindGiants(PlayVeterans(HighLevel)), IsFelledBySkills):0 %}"
        );
    }

    public void ReportMonth(int months) =>
        new MonthFigures(GetEarnings(Newcomers), GetEarnings(PlayVeterans(MiddleLevel))).Report(months);

    public void ReportRoad(int lives) =>
        new RoadFigures(GetEarnings(Newcomers), GetEarnings(PlayVeterans(MiddleLevel)), lives, processes).Report();

    /// <summary>
    /// Without those that grew up at the very end, which are not put to the test, and those that a mission has dissolved.
    /// </summary>
    private static List<Giant> FindGiants(List<MatchResult> results) =>
        [
            .. results
                .SelectMany(static match => match.Giants.Where(giant => match.Seconds - giant.Since > SecondsToFell))
                .Where(static giant => giant.Felled is null || IsFelledBySkills(giant)),
        ];

    /// <summary>
    /// An army felled with only 99 soldiers lost to skills fails this test, and FindGiants then
    /// drops it, so it is in neither part of the share. One that still stands stays in the list and
    /// counts against the skills.
    /// </summary>
    private static bool IsFelledBySkills(Giant giant) =>
        giant.Felled is not null && giant.LostToSkills >= MinSkillLosses;

    private static bool HasWinner(MissionResult mission) => mission.Winner != Winner.Nobody;

    private static bool IsOwnWin(MissionResult mission) => mission.Winner == Winner.Player;

    private static List<MissionResult> AllMissions(List<MatchResult> results) =>
        [.. results.SelectMany(static match => match.Missions)];

    private static IEnumerable<MissionResult> Of(LiveMissionType type, List<MatchResult> results) =>
        AllMissions(results).Where(mission => mission.Type == type);

    /// <summary>
    /// Averages ones and zeros, so 3 hits in 4 give 0.75. Average would throw on an empty sequence;
    /// DefaultIfEmpty supplies a single 0, which makes the share of nothing 0.
    /// </summary>
    private static double Share<T>(IEnumerable<T> all, Func<T, bool> condition) =>
        all.Select(item => condition(item) ? 1.0 : 0).DefaultIfEmpty().Average();

    private static List<MatchEarnings> GetEarnings(List<MatchResult> results) =>
        results.ConvertAll(static match => match.Earnings);

    private static void DescribeArmies(List<MatchResult> results)
    {
        // These averages throw on an empty list, so at least one match is needed.
        Report.Note(
            $"beaten {results.Average(static match => match.Defeats.Count):0.0} times a match "
                + $"(a bot {results.Average(static match => match.BotDefeats):0.0}), "
                + $"{results.Average(static match => match.AverageSize):0} soldiers on average "
                + $"(a bot {results.Average(static match => match.AverageBotSize):0})"
        );
        var causes = results.SelectMany(static match => match.Defeats).GroupBy(static cause => cause);
        // Dividing by matches, not defeats, makes the causes add up to the defeats a match: with
        // 450 defeats in 300 matches, a cause of 300 shows 1.0 out of 1.5.
        Report.Note(
            "by "
                + string.Join(
                    ", ",
                    causes
                        .OrderByDescending(static cause => cause.Count())
                        .Select(cause => $"{cause.Key} {(double)cause.Count() / results.Count:0.0}")
                )
        );
    }

    /// <summary>
    /// Copies the three groups into a new list, leaving the stored ones as they are; 300 matches a
    /// group make 900.
    /// </summary>
    private List<MatchResult> All() => [.. Newcomers, .. PlayVeterans(MiddleLevel), .. PlayVeterans(HighLevel)];

    private List<MatchResult> PlayVeterans(int level) =>
        Play($"level {level}", count => MatchSetup.Veterans(level, count));

    /// <summary>Several figures share these matches.</summary>
    private List<MatchResult> Play(string players, Func<int, IEnumerable<MatchSetup>> getSetups)
    {
        // The setups are only built on a miss, and the whole group is then played before the call
        // returns.
        if (!played.TryGetValue(players, out var results))
            played[players] = results = GameWorkers.Play<MatchSetup, MatchResult>([.. getSetups(matches)], processes);
        return results;
    }
}
