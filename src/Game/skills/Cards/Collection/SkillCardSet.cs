/*
 * Holds the records of cards and hero skills and checks them as one set. FindError stops at the
 * first problem and returns it with the object to blame: ids are compared across both lists first,
 * then each card is checked with its successor, then each hero skill, and last the records that
 * ought to exist. The helpers each cover a part, so "all tiers of all kinds" follows only from
 * FindCardError and FindMissingRecord together. Card ids are computed from type and stars, while
 * hero skills are found by searching.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>All cards and hero skills of the game.</summary>
[ContentFolder("cards")]
public sealed class SkillCardSet : IValidatable
{
    private const int FirstCardId = 1000;
    /// <summary>
    /// Must not be less than the number of tiers, or the ids of neighbouring skill types would
    /// overlap.
    /// </summary>
    private const int IdsPerSkillType = 10;
    private const int HeroStars = 3;

    /// <summary>The cards of one skill type are in the order of their stars.</summary>
    public List<ActiveSkillData> Cards { get; set; } = [];
    public List<ActiveSkillData> HeroSkills { get; set; } = [];

    /// <summary>The ids of the cards that a new player has equipped, unless the tutorial hands them out.</summary>
    public List<int> StarterCards { get; set; } = [];
    public int StarterCopies { get; set; } = 1;

    /// <summary>The cards with one star, of which every valid set has one for each kind.</summary>
    public static IEnumerable<int> OneStarCards => SkillCardKind.All.Select(static kind => GetCardId(kind.Type, 1));

    /// <summary>
    /// A type whose number is 2 has 1000 + 10 * 2 + 3 - 1 = 1022 for its card with 3 stars. The
    /// numbers of the skill types are thus part of the ids, and renumbering the enum changes them.
    /// </summary>
    public static int GetCardId(ActiveSkillType type, int stars) =>
        FirstCardId + IdsPerSkillType * (int)type + stars - 1;

    /// <summary>For the checks of other content. Every valid set has all tiers of all kinds.</summary>
    public static bool IsCardId(int id) =>
        OneStarCards.Any(first => id >= first && id < first + ActiveSkillData.EpicStars);

    (object, string)? IValidatable.FindError()
    {
        // Starting with 0 in the set makes a record whose id was left at 0 fail like a duplicate.
        var ids = new HashSet<int> { 0 };
        foreach (var record in Cards.Concat(HeroSkills))
            if (!ids.Add(record.ID))
                return (record, $"id is {record.ID}, expected an id above 0 that no other card or skill has");
        // The last card gets null as its successor, which FindCardError accepts only for an epic
        // card.
        for (int i = 0; i < Cards.Count; i++)
            if (FindCardError(Cards[i], Cards.ElementAtOrDefault(i + 1)) is { } error)
                return (Cards[i], error);
        foreach (var skill in HeroSkills)
            if (FindHeroSkillError(skill) is { } error)
                return (skill, error);
        // A missing record can't be blamed on a record, so the set itself is returned.
        return FindMissingRecord() is { } missing ? (this, missing) : null;
    }

    private static string? FindCardError(ActiveSkillData card, ActiveSkillData? next)
    {
        if (!SkillCardController.SkillList.Contains(card.SkillType))
            return $"skillType is {card.SkillType}, expected one of {string.Join(", ", SkillCardController.SkillList)}";
        if (card.Stars is < 1 or > ActiveSkillData.EpicStars)
            return $"stars is {card.Stars}, expected 1 to {ActiveSkillData.EpicStars}";
        // Stars are checked before this, so that a wrong number of stars is reported as such and
        // not as a wrong id.
        int id = GetCardId(card.SkillType, card.Stars);
        if (card.ID != id)
            return $"id is {card.ID}, expected {id} for {card.SkillType} with {card.Stars} stars";
        if (card.UpgradeCurrency is not (RewardType.Gold or RewardType.Rubies or RewardType.Globes))
            return $"upgradeCurrency is {card.UpgradeCurrency}, expected Gold, Rubies or Globes";
        if (card.UsageCost < 0 || card.UpgradePrice < 0 || card.UpgradeSkipPrice < 0)
            return $"card {id} has a negative cost, expected 0 or more";
        // An epic card ends its chain, so whatever follows it in the list is not compared with it.
        if (card.IsEpicSkill())
            return null;
        // Null is unequal to any id, so this also catches the end of the list, and next is not
        // null below.
        if (next?.ID != id + 1)
            return $"card {id} has no upgrade, expected card {id + 1} right after it";
        // Equal levels pass; only an upgrade that unlocks earlier than the card before it is an
        // error.
        return next.UnlockLevel < card.UnlockLevel
            ? $"unlockLevel is {card.UnlockLevel}, expected at most its upgrade's {next.UnlockLevel}"
            : null;
    }

    private string? FindHeroSkillError(ActiveSkillData skill)
    {
        // A hero's skill has the same number in ActiveSkillType as the hero has in HeroIds, which
        // is why the two enums are cast into each other.
        if (!Enum.IsDefined((Hero.HeroIds)skill.SkillType))
            return $"skillType is {skill.SkillType}, expected a hero's skill";
        if (skill.Stars is < 1 or > HeroStars)
            return $"stars is {skill.Stars}, expected 1 to {HeroStars}";
        // The search returns the first match, so of two skills with the same hero and stars the
        // later one is reported.
        return FindHeroSkill((Hero.HeroIds)skill.SkillType, skill.Stars) != skill
            ? $"{skill.SkillType} with {skill.Stars} stars is listed twice, expected it once"
            : null;
    }

    private string? FindMissingRecord()
    {
        // Find gives the type's first card or null, and both null and a higher tier fail. From a
        // card with 1 star, the successor check in FindCardError has already proved the chain up
        // to the epic card.
        foreach (var type in SkillCardController.SkillList)
            if (Cards.Find(card => card.SkillType == type) is not { Stars: 1 })
                return $"{type} has no first card, expected one with 1 star";
        foreach (var hero in Enum.GetValues<Hero.HeroIds>().Where(static id => id != Hero.HeroIds.None))
            for (int stars = 1; stars <= HeroStars; stars++)
                if (FindHeroSkill(hero, stars) is null)
                    return $"{hero} has no skill with {stars} stars, expected one for 1 to {HeroStars}";
        foreach (int id in StarterCards)
            if (!Cards.Exists(card => card.ID == id))
                return $"starterCards has {id}, expected the id of a card";
        return null;
    }

    /// <summary>
    /// Returns null if the hero has no skill with these stars; FindMissingRecord relies on that to
    /// find gaps.
    /// </summary>
    internal ActiveSkillData? FindHeroSkill(Hero.HeroIds heroId, int stars)
    {
        foreach (var skill in HeroSkills)
            if ((int)skill.SkillType == (int)heroId && skill.Stars == stars)
                return skill;
        return null;
    }
}
