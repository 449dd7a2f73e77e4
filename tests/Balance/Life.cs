namespace Marchwyn.Tests.Balance;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Data;
using Marchwyn.Tests.Month;

/// <summary>A player from his first day on, who learns to play well meanwhile.</summary>
/// <param name="Beginnings">The matches of a clumsy player.</param>
/// <param name="Later">Those of a good one.</param>
internal sealed record LifeSetup(List<MatchEarnings> Beginnings, List<MatchEarnings> Later, int Seed)
{
    public int Days { get; init; } = 30;
    public int MatchesPerDay { get; init; } = 5;

    /// <summary>The share of the missions that he wins; null for as many as in the given matches.</summary>
    public double? WinChance { get; init; }
}

/// <summary>The days on which he reaches the last things that the game has for him; null for never.</summary>
internal sealed record Milestones(int? LastEpicCard, int? LastHeroSkill, int? TopLevel, int? FirstPrestige)
{
    private const int Kinds = 6;

    public static Milestones Find(List<Day> days)
    {
        var news = days.SelectMany(static day => day.News.Select(item => (day.Number, Item: item)));
        var epicCards = news.Where(static entry => entry.Item.EndsWith("****", StringComparison.Ordinal));
        var heroSkills = news.Where(static entry =>
            entry.Item.EndsWith("***", StringComparison.Ordinal)
            && Enum.TryParse<ActiveSkillType>(entry.Item[..^3], out var type)
            && !SkillCardController.SkillList.Contains(type)
        );
        return new Milestones(
            LastOf(epicCards),
            LastOf(heroSkills),
            days.Find(static day => day.IsAtTopLevel)?.Number,
            days.Find(static day => day.IsChampion)?.Number
        );

        static int? LastOf(IEnumerable<(int Number, string Item)> news) =>
            news.Skip(Kinds - 1).Select(static entry => (int?)entry.Number).FirstOrDefault();
    }
}

internal static class Life
{
    private const int MissionsPerMatch = 3;

    /// <summary>Between these levels he learns.</summary>
    private const int FirstLevel = 3,
        LastLevel = 20;

    public static List<Day> Play(LifeSetup setup)
    {
        using var game = new HeadlessGame(setup.Seed, 1);
        using var league = new LeagueServer(game.Clock);
        var random = new RandomNumbers(setup.Seed);
        var month = new Month(game.Clock, league, random);
        month.Play(
            setup.Days,
            setup.MatchesPerDay,
            level =>
            {
                float skill = (float)(level - FirstLevel) / (LastLevel - FirstLevel);
                var matches = random.Value < skill ? setup.Later : setup.Beginnings;
                var match = matches[random.Range(0, matches.Count)];
                return setup.WinChance is { } chance ? match with { MissionsWon = CountWins(chance) } : match;
            }
        );
        return month.Days;

        int CountWins(double chance) => Enumerable.Range(0, MissionsPerMatch).Count(_ => random.Value < chance);
    }
}
