namespace Marchwyn.Tests.Balance;

using Marchwyn.ActiveSkills;

internal enum PlayerKind
{
    /// <summary>Aimless and late clicks, and few skills.</summary>
    Clumsy,

    /// <summary>Steered by the tree of the strongest bots.</summary>
    Good,
}

/// <summary>Everything that decides how a match goes.</summary>
internal sealed record MatchSetup(PlayerKind Player, int Level, int Seed)
{
    private const int StarterDragon = 1040,
        StarterSword = 1050;

    /// <summary>A stage on each island.</summary>
    private static readonly int[] Stages = [0, 4, 7];

    /// <summary>The league stage, which chooses the island.</summary>
    public int Stage { get; init; }

    /// <summary>The ids of the player's cards, at most two.</summary>
    public int[] Cards { get; init; } = [];

    public Hero.HeroIds Hero { get; init; } = Marchwyn.ActiveSkills.Hero.HeroIds.None;

    /// <summary>The skills that the bots compare, one each; 0 stands for none. Empty in a usual match.</summary>
    public int[] ContestSkills { get; init; } = [];

    /// <summary>New players after the tutorial, with the cards that it has given them.</summary>
    public static IEnumerable<MatchSetup> Newcomers(int matches) =>
        Enumerable
            .Range(1, matches)
            .Select(static seed => new MatchSetup(PlayerKind.Clumsy, 1 + seed % 3, seed)
            {
                Cards = [StarterDragon, StarterSword],
            });

    /// <summary>Good players on all islands, with all pairs of cards and all heroes in turn.</summary>
    public static IEnumerable<MatchSetup> Veterans(int level, int matches) =>
        Enumerable
            .Range(1, matches)
            .Select(seed => new MatchSetup(PlayerKind.Good, level, seed)
            {
                Stage = Stages[seed % Stages.Length],
                Cards = PickCards(seed, level),
                Hero = AllHeroes[seed / Stages.Length % AllHeroes.Length],
            });

    /// <summary>Matches on all islands in which the bots compare these skills.</summary>
    public static IEnumerable<MatchSetup> Contests(int[] skills, int matches) =>
        Enumerable
            .Range(1, matches)
            .Select(seed => new MatchSetup(PlayerKind.Good, 20, seed)
            {
                Stage = Stages[seed % Stages.Length],
                ContestSkills = skills,
            });

    public static Hero.HeroIds[] AllHeroes { get; } =
    [.. Enum.GetValues<Hero.HeroIds>().Where(static id => id != Marchwyn.ActiveSkills.Hero.HeroIds.None)];

    /// <summary>The kind's best card that a player of this level has had for a while.</summary>
    public static int GetCard(ActiveSkillType type, int level) =>
        SkillCardSet.GetCardId(
            type,
            stars: level < 10 ? 1
                : level < 30 ? 3
                : 4
        );

    private static int[] PickCards(int seed, int level)
    {
        var types = SkillCardController.SkillList;
        int first = seed % types.Count;
        int second = (first + 1 + seed / types.Count % (types.Count - 1)) % types.Count;
        return [GetCard(types[first], level), GetCard(types[second], level)];
    }
}
