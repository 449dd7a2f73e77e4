namespace Marchwyn.Server.Backend.Leagues;

using Marchwyn.Server.Backend.Data;

/// <summary>
/// The rivals in a group's empty seats. Nothing of them is stored: they follow from the group's seed and the time, alike
/// on every server.
/// </summary>
internal sealed class LeagueBots(ServerSettings settings)
{
    private const int FirstId = 100;
    private const int Step = 10;

    private readonly string[] names = File.ReadAllLines(ContentFiles.Find("leagues/rivals.txt"));

    /// <summary>The strongest comes first, so a newcomer takes the seat of the weakest.</summary>
    public IEnumerable<LeagueRow> GetRows(LeagueGroup group, long now) =>
        Enumerable.Range(0, group.Bots).Select(bot => GetRow(group, bot, now));

    /// <summary>A number from 0 up to <paramref name="count"/> that depends on nothing but its arguments (SplitMix64).</summary>
    private static long Draw(LeagueGroup group, int bot, int index, long count)
    {
        ulong bits = ((ulong)(uint)group.Seed << 32 | (uint)(bot << 16 | index)) * 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return (long)((bits ^ bits >> 31) % (ulong)count);
    }

    private LeagueRow GetRow(LeagueGroup group, int bot, long now)
    {
        int best = 160 + 60 * group.Stage;
        int seats = settings.LeagueSeats;
        int remaining = (int)Math.Ceiling(best * (1 - 0.9 * bot / (seats - 1)) / Step - 0.5) * Step;
        long score = 0;
        long scoreTime = group.Start;
        for (int match = 1; remaining > 0; match++)
        {
            int points = Math.Min(remaining, Step * (3 + (int)Draw(group, bot, 2 * match, 7)));
            remaining -= points;

            // everybody has played once early on, so that a new table is soon a race
            long span = (group.End - group.Start) / (match == 1 ? 48 : 1);
            long playedAt = group.Start + Draw(group, bot, 2 * match + 1, Math.Max(1, span));
            if (playedAt <= now)
                (score, scoreTime) = (score + points, Math.Max(scoreTime, playedAt));
        }
        int id = FirstId + bot;
        string name = names[(Draw(group, 0, 0, names.Length) + bot * (names.Length / seats)) % names.Length];
        int level = 3 * group.Stage + (int)Draw(group, bot, 1, 6);
        return new LeagueRow(id, PlayerNames.WithId(name.ToUpperInvariant(), id), "", score, level, 0, null, scoreTime);
    }
}
