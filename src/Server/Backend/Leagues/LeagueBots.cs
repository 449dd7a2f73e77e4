namespace Marchwyn.Server.Backend.Leagues;

using Marchwyn.Server.Backend.Data;

/// <summary>
/// The rivals in a group's empty seats. Nothing of them is stored: they follow from the group's seed, the time and the
/// matches of its players, alike on every server. They play nearly as often as a typical player of the group, so that
/// winning counts more in a league than playing all day.
/// </summary>
internal sealed class LeagueBots(TuningFile tuning)
{
    private const int FirstId = 100;
    private const int MissionsPerMatch = 3;

    /// <summary>What somebody plays on a quiet day. The rivals play that much for a single busy player, too.</summary>
    private const int QuietDay = 3;

    /// <summary>Of a hundred missions, the strongest rival wins so many more than the weakest.</summary>
    private const int Spread = 85;
    private const int WeakestChance = 10;

    /// <summary>
    /// For each stage, how many of a hundred missions the strongest rival wins, and how often he plays. From the last one
    /// on they stay the same.
    /// </summary>
    private static readonly (int Chance, double Pace)[] Strongest =
    [
        (20, 0.7),
        (28, 0.85),
        (38, 1),
        (55, 1),
        (76, 1),
        (88, 1),
    ];

    private readonly long pointsForWin = tuning.GetNumber("LeaguePointsForMatchWin", 50);
    private readonly long pointsForLoss = tuning.GetNumber("LeaguePointsForMatchParticipation", 10);
    private readonly string[] names = File.ReadAllLines(ContentFiles.Find("leagues/rivals.txt"));

    /// <summary>The strongest comes first, so a newcomer takes the seat of the weakest.</summary>
    /// <param name="seats">The seats of all who play or have played in this group.</param>
    public IEnumerable<LeagueRow> GetRows(LeagueGroup group, List<Seat> seats, long now)
    {
        int rows = group.Bots + seats.Count(static seat => seat.Outcome != Outcome.Left);
        int matches = CountTypicalMatches(group, seats, now);
        string[] rivals = PickNames(group, rows, seats);
        return Enumerable.Range(0, group.Bots).Select(bot => GetRow(group, bot, rivals[bot], rows, now, matches));
    }

    /// <summary>
    /// The matches with which the rivals keep up: the lower median of the group, so that nobody who plays all day makes
    /// them outplay the others. It never falls, because they would lose points. So who has not played yet counts, too, and
    /// while others can still sit down, the rivals play as on a quiet day.
    /// </summary>
    private static int CountTypicalMatches(LeagueGroup group, List<Seat> seats, long now)
    {
        int[] matches = [.. seats.Select(static seat => seat.Matches).Order()];
        int least = Math.Min(matches[^1], QuietDay);
        // seats are given away in the first quarter; the rest is for servers whose clocks differ
        bool isOpen = 3 * (now - group.Start) < group.End - group.Start;
        return isOpen ? least : Math.Max(matches[(matches.Length - 1) / 2], least);
    }

    /// <summary>A number from 0 up to <paramref name="count"/> that depends on nothing but its arguments (SplitMix64).</summary>
    private static long Draw(LeagueGroup group, int bot, int index, long count)
    {
        ulong bits = ((ulong)(uint)group.Seed << 32 | (uint)(bot << 16 | index)) * 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return (long)((bits ^ bits >> 31) % (ulong)count);
    }

    /// <summary>One match even where nobody plays, and at most one an hour however often somebody does.</summary>
    private static int CountMatches(LeagueGroup group, int bot, double pace, int matches)
    {
        double hours = TimeSpan.FromMilliseconds(group.End - group.Start).TotalHours;
        double expected = pace * (0.4 + 0.9 * Math.Min(matches, hours));
        return Math.Max(1, (int)(expected + Draw(group, bot, 0, 100) / 100.0));
    }

    /// <summary>
    /// A name is picked for every row. Those of the players' rows are spare, for rivals who would bear a player's name.
    /// </summary>
    private string[] PickNames(LeagueGroup group, int rows, List<Seat> seats)
    {
        long first = Draw(group, 0, 0, names.Length);
        string[] picked =
        [
            .. Enumerable.Range(0, rows).Select(row => names[(first + row * (names.Length / rows)) % names.Length]),
        ];
        int spare = rows;
        for (int bot = 0; bot < group.Bots; bot++)
            while (spare > group.Bots && IsPlayers(picked[bot]))
                picked[bot] = picked[--spare];
        return picked;

        bool IsPlayers(string name) =>
            seats.Exists(seat =>
                seat.Outcome != Outcome.Left && name.Equals(seat.Player.Name, StringComparison.OrdinalIgnoreCase)
            );
    }

    private LeagueRow GetRow(LeagueGroup group, int bot, string name, int rows, long now, int matches)
    {
        var (chance, pace) = Strongest[Math.Min(group.Stage, Strongest.Length) - 1];
        double rank = (double)bot / (rows - 2);
        chance = Math.Max(WeakestChance, (int)(chance - Spread * rank));
        pace *= 1 - 0.3 * rank;
        long score = 0;
        long scoreTime = group.Start;
        for (int match = CountMatches(group, bot, pace, matches); match > 0; match--)
        {
            // everybody plays once early on, so that a new table is soon a race
            long span = (group.End - group.Start) / (match == 1 ? 48 : 1);
            long playedAt = group.Start + Draw(group, bot, 8 * match, Math.Max(1, span));
            if (playedAt > now)
                continue;
            for (int mission = 1; mission <= MissionsPerMatch; mission++)
                score += Draw(group, bot, 8 * match + mission, 100) < chance ? pointsForWin : pointsForLoss;
            scoreTime = Math.Max(scoreTime, playedAt);
        }
        int id = FirstId + bot;
        int level = 3 * group.Stage + (int)Draw(group, bot, 1, 6);
        return new LeagueRow(id, PlayerNames.WithId(name.ToUpperInvariant(), id), "", score, level, 0, null, scoreTime);
    }
}
